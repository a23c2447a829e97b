using System.Numerics;
using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Collectibles;

/// <summary>A face with a film over its still picture. It plays by itself, and is heard while the card is being looked at.</summary>
class VideoUICollectibleView : CollectibleSubView
{
    public required Film Film { get; init; }

    /// <param name="isFramed">Whether the frame of the card stays around the film.</param>
    public static CollectibleSubView Make(SceneObject parent, bool isFramed)
    {
        var (face, film, field) = Lay(parent, isFramed);
        var view = face.Owner.Add(new VideoUICollectibleView { PropertyGroup = face.Values, Film = film });
        field.Loaded = view.Begin;
        return view;
    }

    protected static (FaceSheet Face, Film Film, FilmPropertyField Field) Lay(SceneObject parent, bool isFramed)
    {
        var face = FaceSheet.Make(parent, "Film");
        face.AddLayer(Property.Image_FrontNormal);
        // what is seen around a film that is smaller than its card
        face.Ground.New("Dark").Fill().Add(new Panel { Color = Color.Clear });
        var stage = face.Ground.New("Stage").Fill();
        var screen = stage.New("Screen").Fill();
        var film = screen.Add(new Image { Color = Color.Clear }).Owner.Add(new Film { IsLooping = true, IsMuted = true });
        var field = screen.Add(new FilmPropertyField { Film = film });
        face.Values.Show(Property.Video, field);
        if (isFramed) face.AddLayer(Property.Image_Foreground_PNG, stage);
        return (face, film, field);
    }

    void Begin()
    {
        Fit();
        Film.Play();
    }

    /// <summary>One that is wider than high lies on its side, so that it fills the card.</summary>
    protected void Fit()
    {
        Film.Screen.Color = Color.White;
        Dark.Color = Color.Parse("#0B111B");
        var isWide = Film.Width > Film.Height;
        var ratio = CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth;
        Film.Transform.EulerDegrees = new Vector3(0, 0, isWide ? 90 : 0);
        Film.Transform.Scale = isWide ? new Vector3(ratio, 1 / ratio, 1) : Vector3.One;
    }

    public override void Cleanup()
    {
        base.Cleanup();
        if (Film.IsDestroyed) return;
        Film.IsMuted = true;
        Film.Screen.Color = Dark.Color = Color.Clear;
    }

    Panel Dark => Film.Owner.Parent!.Parent!.Find("Dark")!.Get<Panel>()!;

    protected override Task<bool> Activate(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        Film.IsMuted = false;
        return Task.FromResult(true);
    }

    protected override Task<bool> Deactivate(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        Film.IsMuted = true;
        return Task.FromResult(true);
    }
}
