using Material.Icons;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.SetCollection;

/// <summary>A set in a list: its poster, whose lettering is its title, with the count below.</summary>
sealed class SetPoster : Component
{
    const float CountHeight = 48, Gap = 12, Corner = 14;

    ImageView picture = null!;
    Label name = null!;
    CountMeter count = null!;
    SceneObject soon = null!, cup = null!;
    Button button = null!;
    SetModel? set;

    public static float HeightFor(float width) => MathF.Round(width * 0.625f) + Gap + CountHeight;

    public static void Build(SceneObject cell, Action<SetModel> chosen)
    {
        var made = cell.Add<SetPoster>();
        made.button = cell.Pressable(() => chosen(made.set!));
        var frame = cell.New("Frame").Fill(0, 0, 0, Gap + CountHeight);
        frame.Add(new Panel { Color = Color.Clear, Radius = Corner, Shadow = 6 });
        made.picture = frame.AddPicture("Poster", Corner, PictureCategory.Default);
        // until the poster hangs there, and when it cannot be had
        made.name = made.picture.Owner.AddTitle("").OneLine();
        made.name.SmallestFontSize = TypeSize.Small;
        made.name.Color = Theme.Paper.QuietText;
        made.name.Owner.Bottom(56, Space.One, Space.OneAndHalf, Space.One);
        made.name.Owner.MoveToBack();
        made.soon = frame.AddPaper(PaperCut.Ticket, 4).At(Point.BottomLeft, 210, 48, 12, 12);
        made.soon.AddText("", TypeSize.Small, align: TextAlign.Centre, weight: Kit.Bold).OneLine().Localized("Common/Coming Soon").Owner.Fill(14, 0, 14);
        made.cup = frame.AddPanel("Award", Theme.Current.Accent, 32, 6).At(Point.TopRight, 64, 64, 10, 10);
        made.cup.AddIcon(MaterialIconKind.Trophy, 40, Theme.Current.OnAccent).Owner.At(Point.Centre, 40, 40);
        made.count = cell.AddCount();
        made.count.Owner.Bottom(CountHeight);
    }

    public void Show(SetModel shown)
    {
        set = shown;
        picture.Show(URLs.GetSetCollectionImageUrl(shown.Image));
        var isSoon = shown.PublishStatus == PublishStatus.coming_soon;
        soon.SetActive(isSoon);
        cup.SetActive(shown.HasClaimableAward);
        count.Show(shown.OwnedCollectibleCount, shown.TotalCollectibleCount);
        name.Text = button.Label = shown.Name;
        button.Value = isSoon ? I2Loc.Get("Common/Coming Soon") : $"{shown.OwnedCollectibleCount} / {shown.TotalCollectibleCount}";
    }

    public void Clear() => picture.Clear();
}
