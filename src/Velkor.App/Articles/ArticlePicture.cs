using Velkor.UI;

namespace Velkor.Articles;

/// <summary>A picture within an article: as large as it is, but never wider than the paper.</summary>
sealed class ArticlePicture : Component, IMeasured
{
    /// <summary>Until it is there.</summary>
    const float Height = 372;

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
        var height = Height;
        // a picture that was reduced for the paper is wider than that
        if (picture is not null) height = (picture.IsReduced ? Transform.Width : Math.Min(picture.Width, Transform.Width)) * picture.Height / picture.Width;
        return new LayoutSize(height, height);
    }
}
