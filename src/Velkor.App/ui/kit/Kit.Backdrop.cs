namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>A picture that fills its parent behind what is written there. Until it is there, and without it, the parent's own look is seen.</summary>
    public static void AddBackdrop(this SceneObject parent, string? address, float corner = Space.Corner)
    {
        if (string.IsNullOrEmpty(address)) return;
        var item = parent.New("Backdrop").Fill();
        item.Add(new Image { Mode = ImageMode.Cover, Radius = corner, Color = Color.White.WithAlpha(0) });
        var picture = item.Add<TextureFetchAsync>();
        picture.Init(address);
        _ = picture.FetchAsync();
    }
}
