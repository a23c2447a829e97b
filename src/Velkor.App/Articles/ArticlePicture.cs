using Velkor.UI;

namespace Velkor.Articles;

/// <summary>A picture within an article: as large as it is, but never wider than the paper.</summary>
sealed class ArticlePicture : Component, IMeasured
{
    /// <summary>Until it is there: most are as wide as the paper.</summary>
    const float Shape = 9 / 16f;

    Picture? picture;

    public static SceneObject Add(SceneObject paper, string? address)
    {
        var view = paper.AddPicture(corner: 6);
        var made = view.Owner.Add<ArticlePicture>();
        view.Arrived = picture =>
        {
            made.picture = picture;
            made.Transform.MarkLayout();
        };
        view.Show(address);
        return view.Owner;
    }

    public LayoutSize Measure(Axis axis)
    {
        if (axis == Axis.Horizontal) return default;
        var height = Transform.Width * Shape;
        // a picture that was reduced for the paper is wider than that
        if (picture is not null) height = (picture.IsReduced ? Transform.Width : Math.Min(picture.Width, Transform.Width)) * picture.Height / picture.Width;
        return new LayoutSize(height, height);
    }
}
