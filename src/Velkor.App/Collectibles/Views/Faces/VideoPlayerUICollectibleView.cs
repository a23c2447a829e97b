using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;
using Velkor.InspectMode;
using Velkor.UI;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Collectibles;

/// <summary>A face with a film that waits until somebody plays it. While it stands still, the card is seen around it.</summary>
sealed class VideoPlayerUICollectibleView : CollectibleSubView
{
    const float PausedScale = 59f / 64, ScaleSeconds = 0.2f;

    /// <summary>Whether it plays on when this side is seen again.</summary>
    bool isHeld;

    public required VideoPanel Player { get; init; }
    public required SceneObject Mount { get; init; }

    public override bool UsesCameraAngle => true;

    /// <param name="isFramed">Whether the frame of the card stays around the film.</param>
    public static VideoPlayerUICollectibleView Make(SceneObject parent, bool isFramed)
    {
        var face = FaceSheet.Make(parent, "Player");
        face.AddLayer(Property.Image_FrontNormal);
        // the film shows the whole card: the still around a smaller one would be seen twice
        var mount = face.Ground.AddPanel("Mount", Theme.Current.Background).Fill();
        mount.SetActive(false);
        var stage = face.Ground.New("Stage").Fill();
        var player = VideoPanel.Make(stage);
        player.Owner.Fill();
        // right above the film: what it is played with lies on the frame
        if (isFramed) face.AddLayer(Property.Image_Foreground_PNG, player.Owner).SiblingIndex = 1;
        face.Values.Show(Property.Video, stage.Add(new VideoPanelPropertyField { VideoPanel = player }));
        player.OnPlaybackStateChanged.Add(isPlaying => stage.ScaleTo(isPlaying ? 1 : PausedScale, ScaleSeconds, Easing.QuadraticOut));
        player.OnVideoLoaded.Add(_ => mount.SetActive(true));
        stage.ScaleTo(PausedScale, 0);
        return face.Owner.Add(new VideoPlayerUICollectibleView { PropertyGroup = face.Values, Player = player, Mount = mount });
    }

    public override void Cleanup()
    {
        base.Cleanup();
        isHeld = false;
        Mount.Live()?.SetActive(false);
    }

    public override bool HasInteractionLayer(InteractionLayer layer) => layer == InteractionLayer.Nested || base.HasInteractionLayer(layer);

    public override void EnableInteraction(InteractionLayer layer, bool enable)
    {
        base.EnableInteraction(layer, enable);
        if (layer == InteractionLayer.Nested) Player.EnableInteractivity(enable);
    }

    /// <summary>Only whoever forces it has the film play at once.</summary>
    protected override Task<bool> Activate(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        if (parameters?.GetParam<bool>(DisplayableItemActionParams.FORCE) == true) Player.Play();
        return Task.FromResult(true);
    }

    protected override Task<bool> Deactivate(DisplayableItemActionParams? parameters, CancellationToken token)
    {
        isHeld = false;
        Player.Pause();
        return Task.FromResult(true);
    }

    public override void TurnAway(bool isAway)
    {
        if (isAway)
        {
            isHeld = Player.IsPlaying;
            Player.Pause();
        }
        else if (isHeld) Player.Play();
    }
}
