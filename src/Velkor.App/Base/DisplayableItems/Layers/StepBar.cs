using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.DisplayableItems;

/// <summary>"− 2 +" along the lower edge of an item, for those who choose several copies of it.</summary>
sealed class StepBar : Component
{
    const float Height = 64, Side = 10, SignSize = 34;

    Button fewer = null!, more = null!;
    Label count = null!;

    public Action<int>? Stepped { get; set; }

    public static StepBar Make(SceneObject parent)
    {
        var bar = parent.AddPanel("Steps", Theme.Current.Background, Height / 2, 4).Bottom(Height, Side, Side, Side);
        var made = new StepBar
        {
            count = bar.AddTitle("", align: TextAlign.Centre, color: Theme.Current.Accent),
            fewer = AddStep(bar, MaterialIconKind.Minus, -1, Point.Left),
            more = AddStep(bar, MaterialIconKind.Plus, 1, Point.Right),
        };
        made.count.OneLine().Owner.Fill();
        bar.SetActive(false);
        return bar.Add(made);
    }

    static Button AddStep(SceneObject bar, MaterialIconKind icon, int step, System.Numerics.Vector2 side)
    {
        // each half of the bar is pressed as a whole, and a little around it
        var half = bar.New($"{icon}").Fill(0, -Side, 0, -Side);
        half.Transform.AnchorMin = new(side.X * 0.5f, 0);
        half.Transform.AnchorMax = new(0.5f + side.X * 0.5f, 1);
        half.AddIcon(icon, SignSize).Owner.At(side, SignSize, SignSize, side.X == 0 ? Space.One : -Space.One);
        var button = half.Pressable(() => bar.Get<StepBar>()!.Stepped?.Invoke(step), offAlpha: 0.35f).TakingEveryPress();
        // the number between them stays readable
        var ring = half.Get<FocusRing>()!;
        (ring.Corner, ring.Inset) = (Space.One, Space.OneAndHalf);
        return button;
    }

    public void Show(bool isVisible, int value, bool canAdd)
    {
        Owner.SetActive(isVisible);
        count.Text = value.ToString(CultureUtility.Current);
        (fewer.Label, more.Label) = (I2Loc.Get("Cards/ONE_FEWER"), I2Loc.Get("Cards/ONE_MORE"));
        more.Interactable = canAdd;
    }

    public void Clear()
    {
        Stepped = null;
        Owner.SetActive(false);
    }
}
