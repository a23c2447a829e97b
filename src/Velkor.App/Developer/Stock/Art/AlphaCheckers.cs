namespace Velkor.Art;

/// <summary>Tells whether any of some pictures can be seen through, so that whoever draws them elsewhere knows whether a ground has to be clear.</summary>
public abstract class AlphaChecker : Component
{
    bool foundAlpha;

    protected abstract IEnumerable<Picture?> Pictures { get; }

    /// <summary>A yes holds until <see cref="ResetCheck"/>; a no is looked at again, since a picture may still come.</summary>
    public bool Check() => foundAlpha = foundAlpha || Clear.Any();

    /// <summary>Those that can be seen through.</summary>
    public List<Picture> GetTextures() => [.. Clear];

    public void ResetCheck() => foundAlpha = false;

    IEnumerable<Picture> Clear => Pictures.OfType<Picture>().Where(static picture => picture.HasAlphaPixels());
}

public sealed class MaskableGraphicAlphaChecker : AlphaChecker
{
    public required IReadOnlyList<Graphic> Graphics { get; init; }
    protected override IEnumerable<Picture?> Pictures => Graphics.Select(static graphic => (graphic as Image)?.Picture);
}

/// <summary>Looks at one picture of each material, such as those of sheets.</summary>
public sealed class MaterialAlphaChecker : AlphaChecker
{
    public required IReadOnlyList<ShaderMaterial> Materials { get; init; }
    public required string Property { get; init; }
    protected override IEnumerable<Picture?> Pictures => Materials.Select(material => material.GetPicture(Property));
}
