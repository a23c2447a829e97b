using Material.Icons;
using Velkor.DisplayableItems;
using Velkor.InspectMode;
using Velkor.UI;

namespace Velkor.Collectibles;

/// <summary>A face with a film that waits until somebody plays it. While it stands still, the card is seen around it.</summary>
sealed class VideoPlayerUICollectibleView : VideoUICollectibleView
{
    const float PausedScale = 59f / 64, ScaleSeconds = 0.2f, SignSize = 96;

    Button play = null!;
    VectorIcon sign = null!;

    public new static CollectibleSubView Make(SceneObject parent, bool isFramed)
    {
        var (face, film, field) = Lay(parent, isFramed);
        var control = face.Ground.AddPanel("Play", Theme.Current.Background.WithAlpha(0.8f), SignSize).At(Point.Centre, 2 * SignSize, 2 * SignSize);
        var sign = control.AddIcon(MaterialIconKind.Play, SignSize, Theme.Current.Accent);
        sign.Owner.At(Point.Centre, SignSize, SignSize);
        var button = control.Pressable(() => face.Owner.Get<VideoPlayerUICollectibleView>()!.Toggle());
        var view = face.Owner.Add(new VideoPlayerUICollectibleView
        {
            PropertyGroup = face.Values, Film = film, play = button, sign = sign, InteractionControls = [(InteractionLayer.Nested, button)],
        });
        field.Loaded = view.Fit;
        film.IsLooping = false;
        film.Ended.Add(view.Show);
        return view;
    }

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        base.Build(model, creationData);
        Film.IsMuted = false;
        Show();
    }

    void Toggle()
    {
        if (Film.IsPlaying) Film.Pause();
        else Film.Play();
        Show();
    }

    void Show()
    {
        play.Label = I2Loc.Get(Film.IsPlaying ? "Cards/PAUSE" : "Cards/PLAY");
        sign.Path = Icons.Path(Film.IsPlaying ? MaterialIconKind.Pause : MaterialIconKind.Play);
        // whoever watches is not to be disturbed
        play.Owner.FadeTo(Film.IsPlaying ? 0.15f : 1, ScaleSeconds);
        Film.Owner.Parent!.ScaleTo(Film.IsPlaying ? 1 : PausedScale, ScaleSeconds, Easing.QuadraticOut);
    }

    protected override Task<bool> Activate(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        if (parameters?.GetParam<bool>(DisplayableItemActionParams.FORCE) == true && !Film.IsPlaying) Toggle();
        return Task.FromResult(true);
    }

    protected override Task<bool> Deactivate(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        if (Film.IsPlaying) Toggle();
        return Task.FromResult(true);
    }
}
