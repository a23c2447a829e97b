using Material.Icons;

namespace Velkor.UI;

/// <summary>
/// A heart, and how many have pressed it. It keeps nothing: whoever owns it hears of a press, asks the backend, and shows what holds then.
/// </summary>
public class LikeButton : Component
{
    VectorIcon likeImage = null!;
    Button likeButton = null!, counterButton = null!;
    Label likeCountText = null!;
    bool liked;

    /// <summary>The heart was pressed; told is whether it was red before.</summary>
    public Signal<bool> Clicked { get; } = new();

    /// <summary>The number was pressed, to see who they are.</summary>
    public Signal CounterClicked { get; } = new();

    public static LikeButton Make(SceneObject parent) => Make(parent, new LikeButton());

    protected static T Make<T>(SceneObject parent, T made) where T : LikeButton
    {
        var row = parent.AddRow(Space.Half, name: "Like");
        row.Get<StackGroup>()!.Align = Point.Left;
        made.likeButton = row.AddIconButton(MaterialIconKind.HeartOutline, "", () => made.Clicked.Invoke(made.liked));
        made.likeImage = made.likeButton.Owner.GetBelow<VectorIcon>()!;
        made.AddLiker(row);
        // who likes it may take some lines, and a long name more than one of them
        var counter = row.New("Count");
        counter.Add(new LayoutElement { MinimumWidth = 0, MinimumHeight = Space.Touch, FlexibleWidth = 1 });
        counter.Stacked(Axis.Horizontal, 0, new Margins(Space.Half, 0)).Align = Point.Left;
        made.likeCountText = counter.AddText("", weight: Kit.Bold);
        made.likeCountText.Owner.Add(new LayoutElement { MinimumWidth = 0 });
        made.counterButton = counter.Pressable(() => made.CounterClicked.Invoke());
        return row.Add(made);
    }

    /// <summary>Adds what stands between the heart and the number.</summary>
    protected virtual void AddLiker(SceneObject row) { }

    /// <param name="likeCount">None where nobody is to know.</param>
    public void Show(bool isLiked, int? likeCount, bool interactable = true)
    {
        Owner.SetActive(true);
        liked = isLiked;
        likeButton.Interactable = counterButton.Interactable = interactable;
        likeButton.Owner.SetActive(true);
        likeButton.Localized(isLiked ? "Widgets/UNLIKE" : "Widgets/LIKE");
        likeImage.Path = Icons.Path(isLiked ? MaterialIconKind.Heart : MaterialIconKind.HeartOutline);
        likeImage.Color = isLiked ? Sticker.Red : Theme.Of(Owner).Text;
        ShowCount(likeCount is { } count ? UIUtility.FormatNumber(count, 0) : "");
    }

    protected void HideHeart() => likeButton.Owner.SetActive(false);

    protected void ShowCount(string text)
    {
        likeCountText.Text = counterButton.Label = text;
        counterButton.Owner.SetActive(text != "");
    }

    public void Hide() => Owner.SetActive(false);
}
