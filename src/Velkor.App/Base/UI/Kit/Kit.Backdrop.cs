namespace Velkor.UI;

public static partial class Kit
{
    /// <summary>
    /// A picture that fills its parent behind what is written there. Whatever the parent holds already stands in for the picture until it is there,
    /// and stays when there is none.
    /// </summary>
    public static void AddBackdrop(this SceneObject parent, string? address, float corner = Space.Corner)
    {
        if (string.IsNullOrEmpty(address)) return;
        var standIns = parent.Children.ToArray();
        var item = parent.New("Backdrop").Fill();
        item.Add(new Image { Mode = ImageMode.Cover, Radius = corner, Color = Color.White.WithAlpha(0) });
        item.Add(new Backdrop { Address = address, StandIns = standIns });
    }
}

sealed class Backdrop : Component
{
    const float Covers = 0.2f;

    public required string Address { get; init; }
    public required SceneObject[] StandIns { get; init; }

    protected override void OnStart() => Run(async token =>
    {
        var picture = Owner.Add<TextureFetchAsync>();
        picture.Init(Address);
        if ((await picture.FetchAsync()).Texture is null) return;
        // what cannot be seen need not be drawn, nor shine through when the screen fades
        await Wait.Seconds(Covers, token);
        foreach (var standIn in StandIns) standIn.SetActive(false);
    });
}
