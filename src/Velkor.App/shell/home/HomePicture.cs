namespace Velkor;

/// <summary>A picture from the content host that fades in when it is there. Without it, what lies below stays seen.</summary>
sealed class HomePicture : Component
{
    string address = "";
    Image image = null!;

    internal static void Add(SceneObject parent, string? address, float radius)
    {
        var item = parent.New("Picture").Fill();
        var made = item.Add<HomePicture>();
        made.address = address ?? "";
        made.image = item.Add(new Image { Mode = ImageMode.Cover, Radius = radius, Color = Color.Clear });
    }

    protected override void OnStart() => Run(async token =>
    {
        var request = WebRequest.Get(address);
        await request.Send();
        var size = Transform.Size * Stage.PixelScale;
        var (picture, _) = request.Error == "" ? await PictureLoader.Load(request.Bytes, (int)size.X, (int)size.Y, token) : default;
        if (picture is null) return;
        image.Picture = picture;
        image.Color = Color.White.WithAlpha(0);
        image.ColorTo(Color.White, 0.3f);
    });
}
