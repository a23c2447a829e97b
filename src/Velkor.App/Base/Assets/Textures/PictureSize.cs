namespace Velkor.Textures;

/// <summary>The room that a picture is shown in, in pixels. None stands for the picture's own size.</summary>
public readonly record struct PictureSize(int Width, int Height)
{
    // Nobody sees that a picture is a little enlarged, and each size more costs memory and time.
    const float EnlargedAtMost = 1.25f;

    /// <summary>Whether a decoded picture is large enough to be shown in this room.</summary>
    public bool IsMetBy(Picture picture) =>
        !picture.IsReduced || (this != default && picture.Width * EnlargedAtMost >= Width && picture.Height * EnlargedAtMost >= Height);
}
