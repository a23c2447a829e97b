using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Stores;

/// <summary>
/// A receipt that asks for play money. It says before all else that no real money moves, and what the purse cannot pay cannot be pressed.
/// </summary>
public sealed class PaymentWindow : Popup
{
    const float Width = 620, Height = 800, Heap = 260, Prints = 0.35f;

    SceneObject paper = null!, heap = null!, cost = null!;
    Label goods = null!, left = null!;
    Button payButton = null!;

    public bool IsDeclined { get; private set; }

    public override string Label => I2Loc.Get("Store/PAYMENT");
    protected override Selectable? FirstChoice => payButton;

    public static void Build(SceneObject root)
    {
        root.Fill().Add<FocusTrap>();
        var window = root.Add<PaymentWindow>();
        PopupFrame.AddPressArea(root, "Shade", () => window.End(PopupEnd.Cancelled)).Owner.Get<Panel>()!.Color = Theme.Current.Shade;
        window.paper = root.AddPaper(PaperCut.Receipt, above: 30).At(Point.Centre, Width, Height);
        window.paper.Get<Paper>()!.CatchesPointer = true;
        window.heap = window.paper.New("Goods").At(Point.Top, Heap, Heap, 0, Heap / 2);
        var words = window.paper.New("Words").Fill(Space.Three, Heap / 2, Space.Three, Space.Two);
        words.Stacked(Axis.Vertical, Space.One).Align = Point.Top;
        window.goods = words.AddTitle("", TypeSize.Headline, TextAlign.Centre);
        words.AddLine();
        words.AddQuietText("", align: TextAlign.Centre).Localized("Store/FROM_PLAY_MONEY");
        window.cost = words.AddText("", TypeSize.Display, align: TextAlign.Centre, weight: Kit.Bold).Owner;
        window.left = words.AddQuietText("", align: TextAlign.Centre);
        var stamp = words.New("Stamp").Asks(height: 96);
        AddStamp(stamp);
        window.payButton = words.AddAction("Store/PRETEND_TO_PAY", () => window.End(PopupEnd.Confirmed), ButtonLook.Main);
        var others = words.AddRow();
        others.AddAction("Store/DECLINE", window.Decline, ButtonLook.Quiet).Owner.Asks(0, flexibleWidth: 1);
        others.AddAction("Common/Cancel", () => window.End(PopupEnd.Cancelled), ButtonLook.Quiet).Owner.Asks(0, flexibleWidth: 1);
    }

    public void Init(PaidGoods bought, int price, int purse, DateTime? moreAt)
    {
        goods.Text = bought.Name;
        heap.AddThing(bought.Picture, Heap, Heap, Point.Centre, turn: -6, above: 18);
        cost.Get<Label>()!.Text = IapManager.Money(price);
        var isEnough = purse >= price;
        left.Text = isEnough ? I2Loc.Get("Store/PURSE_AFTER", IapManager.Money(purse - price))
            : I2Loc.Get("Store/PURSE_TOO_SMALL", IapManager.Money(purse), moreAt is { } more ? IapManager.DayOf(more) : "");
        payButton.Interactable = isEnough;
    }

    protected override void OnStart()
    {
        base.OnStart();
        // what stands out above it needs room
        paper.Transform.AnchoredPosition -= new System.Numerics.Vector2(0, Heap / 4);
        var place = paper.Transform.AnchoredPosition;
        paper.Transform.AnchoredPosition = place with { Y = Height };
        paper.MoveTo(place, Prints, Easing.CubicOut);
        Sounds.Play(Sound.Wheel);
    }

    protected override bool OnBack()
    {
        End(PopupEnd.Cancelled);
        return true;
    }

    void Decline()
    {
        IsDeclined = true;
        End(PopupEnd.Cancelled);
    }

    static void AddStamp(SceneObject place)
    {
        var stamp = place.New("Frame").Laid(Point.Centre, 460, 76, turn: -1.6f);
        stamp.Add(new Panel { Color = Color.Clear, LineColor = Sticker.Red, LineWidth = 5, Radius = 12 });
        var words = stamp.AddTitle("", TypeSize.Body, TextAlign.Centre, Sticker.Red).OneLine().Localized("Store/NO_REAL_MONEY");
        words.Owner.Fill(Space.One, Space.Half, Space.One, Space.Half);
        words.SmallestFontSize = 20;
    }
}
