using Material.Icons;

namespace Velkor.UI;

/// <summary>Stars that tell a rating, or with which one is given.</summary>
public sealed class RatingStars : Component
{
    const int DEFAULT_RATING = 5, StarCount = 5;

    readonly List<SceneObject> fills = [];
    readonly List<Button> buttons = [];
    Label ratingCount = null!;

    /// <summary>Told with a rating that somebody has given.</summary>
    public Signal<int> RatingSet { get; } = new();

    /// <param name="canRate">Pressing a star gives a rating.</param>
    public static RatingStars Make(SceneObject parent, float size = 40, bool canRate = false)
    {
        var row = parent.AddRow(4, name: "Rating").Asks(height: canRate ? Space.Touch : size);
        var made = row.Add<RatingStars>();
        for (var i = 1; i <= StarCount; i++) made.AddStar(row, i, size, canRate);
        made.ratingCount = row.AddQuietText("");
        made.SetStars(DEFAULT_RATING);
        return made;
    }

    void AddStar(SceneObject row, int rating, float size, bool canRate)
    {
        var place = row.New($"Star {rating}").Asks(canRate ? Space.Touch : size, canRate ? Space.Touch : size);
        var star = place.New("Star").At(Point.Centre, size, size);
        star.AddIcon(MaterialIconKind.Star, size, Theme.Of(row).Line).Owner.Fill();
        var window = star.New("Fill").Fill();
        window.Add<Mask>();
        window.AddIcon(MaterialIconKind.Star, size, Theme.Of(row).AccentLine).Owner.At(Point.Left, size, size);
        fills.Add(window);
        if (!canRate) return;
        var button = place.Pressable(() => SetRating(rating));
        button.Label = $"{rating}";
        buttons.Add(button);
    }

    public void SetRating(int rating)
    {
        SetStars(rating);
        RatingSet.Invoke(rating);
    }

    public void SetStars(float rating)
    {
        for (var i = 0; i < fills.Count; i++)
        {
            var part = Math.Clamp(rating - i, 0, 1);
            fills[i].SetActive(part > 0);
            fills[i].Transform.AnchorMax = new(part, 1);
        }
    }

    /// <summary>Shows a rating and how many have given one.</summary>
    public void SetRatingCount(float rating, int count)
    {
        SetStars(rating);
        ratingCount.Text = UIUtility.FormatRoundedNumber(count);
    }

    public void TouchEnable(bool enable)
    {
        foreach (var button in buttons) button.Interactable = enable;
    }
}
