using System.Numerics;
using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Collectibles;

/// <summary>A face with a film over its still picture. It plays by itself, and is heard while the card is being looked at.</summary>
sealed class VideoUICollectibleView : CollectibleSubView
{
    bool isActive, isAway;

    public required Film Film { get; init; }
    public required FilmPropertyField Source { get; init; }

    public override bool UsesCameraAngle => true;

    /// <param name="isFramed">Whether the frame of the card stays around the film.</param>
    public static VideoUICollectibleView Make(SceneObject parent, bool isFramed)
    {
        var face = FaceSheet.Make(parent, "Film");
        face.AddLayer(Property.Image_FrontNormal);
        var screen = face.Ground.New("Screen").Fill();
        var film = screen.Add(new Image { Color = Color.Clear }).Owner.Add(new Film { IsLooping = true });
        var field = screen.Add(new FilmPropertyField { Film = film, IsMuted = true });
        face.Values.Show(Property.Video, field);
        if (isFramed) face.AddLayer(Property.Image_Foreground_PNG);
        var view = face.Owner.Add(new VideoUICollectibleView { PropertyGroup = face.Values, Film = film, Source = field });
        field.Loaded = view.Begin;
        return view;
    }

    void Begin()
    {
        // a film that is wider than high lies on its side, so that it fills the card
        var isWide = Film.Width > Film.Height;
        const float Ratio = CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth;
        Film.Transform.EulerDegrees = new Vector3(0, 0, isWide ? 90 : 0);
        Film.Transform.Scale = isWide ? new Vector3(Ratio, 1 / Ratio, 1) : Vector3.One;
        Film.Screen.Color = Color.White;
        Film.Play();
    }

    public override void Cleanup()
    {
        base.Cleanup();
        if (Film.IsDestroyed) return;
        (isActive, isAway) = (false, false);
        Listen();
        Film.Screen.Color = Color.Clear;
    }

    protected override Task<bool> Activate(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        isActive = true;
        Listen();
        return Task.FromResult(true);
    }

    protected override Task<bool> Deactivate(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        isActive = false;
        Listen();
        return Task.FromResult(true);
    }

    public override void TurnAway(bool isAway)
    {
        this.isAway = isAway;
        Listen();
    }

    void Listen() => Source.IsMuted = !isActive || isAway;
}
