using System.Numerics;
using Material.Icons;
using Velkor.Core.PropertyField;

namespace Velkor.UI;

/// <summary>
/// A film from an address, with what one needs to watch it: a button that plays, stops and begins again, and a bar that shows the moment and leads to
/// others. While it plays they fade away, and come back when the pointer moves over it, a finger touches it, or keys lead there.
/// </summary>
public sealed class VideoPanel : Component, IAnimated, IPressed
{
    public enum LoadStatus { PENDING, LOADING, LOADED, FAILED }

    const float ShowDuration = 0.7f, FadeDuration = 0.7f, SignSize = 88;

    Film film = null!;
    FilmPropertyField source = null!;
    SceneObject controls = null!, error = null!;
    Spinner loading = null!;
    Button button = null!;
    Slider bar = null!;
    string? url;
    int requests;
    double touchedAt;
    Vector2? pointer;
    SceneObject? selected;
    bool wasPlaying;

    public LoadStatus LoadingStatus { get; private set; }

    /// <summary>Whether the film plays, or will as soon as it is there.</summary>
    public bool IsPlaying { get; private set; }
    public bool IsPaused => !IsPlaying && film.Position > 0 && !IsCompleted;
    public bool IsCompleted => !IsPlaying && film.Length > 0 && film.Position >= film.Length;
    public bool LoopPlayback { get => film.IsLooping; set => film.IsLooping = value; }
    public bool Mute { get => source.IsMuted; set => source.IsMuted = value; }

    /// <summary>From 0 to 1. Setting it shows that moment.</summary>
    public double Progress
    {
        get => film.Length > 0 ? film.Position / film.Length : 0;
        set
        {
            film.Position = Math.Clamp(value, 0, 1) * film.Length;
            Show();
        }
    }

    /// <summary>The film can be played; told with its width and height.</summary>
    public Signal<(int Width, int Height)> OnVideoLoaded { get; } = new();
    public Signal<bool> OnPlaybackStateChanged { get; } = new();
    public Signal OnVideoCompleted { get; } = new();

    /// <summary>The film could not be had, or was damaged further on.</summary>
    public Signal<string> OnError { get; } = new();

    public static VideoPanel Make(SceneObject parent)
    {
        var item = parent.AddPanel("Video", Theme.Of(parent).Background);
        item.Get<Panel>()!.CatchesPointer = true;
        item.Add(new Mask { Radius = Space.Corner });
        var made = item.Add<VideoPanel>();
        var screen = item.New("Screen").Fill();
        screen.Add(new Image { Mode = ImageMode.Fit });
        made.film = screen.Add<Film>();
        made.source = screen.Add(new FilmPropertyField { Film = made.film });
        made.film.Ended.Add(made.OnEnded);
        made.film.Failed.Add(made.Fail);
        made.AddControls(item);
        made.Show();
        return made;
    }

    void AddControls(SceneObject item)
    {
        var theme = Theme.Current;
        controls = item.New("Controls").Fill();
        controls.Add<Group>();
        var shade = controls.AddPanel("Shade", theme.Background.WithAlpha(0), 0).Bottom(2 * Space.Touch);
        shade.Get<Panel>()!.LowerColor = theme.Background.WithAlpha(0.85f);
        var sign = controls.AddPanel("Play", theme.Background.WithAlpha(0.8f), SignSize).At(Point.Centre, 1.6f * SignSize, 1.6f * SignSize);
        sign.AddIcon(MaterialIconKind.Play, SignSize, theme.Accent).Owner.At(Point.Centre, SignSize, SignSize);
        button = sign.Pressable(OnButton);
        bar = controls.AddSlider(I2Loc.Get("Widgets/FILM_POSITION"), 0, value => Progress = value);
        bar.Owner.Bottom(Space.Touch, 0, Space.OneAndHalf, Space.OneAndHalf);
        error = item.AddText(I2Loc.Get("Widgets/FILM_FAILED"), TypeSize.Small, align: Engine.Text.TextAlign.Centre).Owner.Top(Space.Touch);
        loading = item.AddSpinner();
    }

    /// <summary>Fetches a film in place of the present one. Its sound lies beside it, if it has one.</summary>
    public async Task<(bool Success, string? Error)> LoadAsync(string address, bool autoPlay = false)
    {
        (url, LoadingStatus, IsPlaying) = (address, LoadStatus.LOADING, autoPlay);
        var request = ++requests;
        Show();
        var result = await source.SetValue(address);
        // another film, or none, or the same one again was asked for meanwhile
        if (request != requests || LoadingStatus != LoadStatus.LOADING || IsDestroyed) return (false, result.Error);
        if (!result.Success)
        {
            Fail(result.Error ?? "");
            return result;
        }
        LoadingStatus = LoadStatus.LOADED;
        OnVideoLoaded.Invoke((film.Width, film.Height));
        if (IsPlaying) Play();
        Show();
        return result;
    }

    /// <summary>Plays on, or from the beginning after the end. A film that could not be had is fetched again.</summary>
    public void Play()
    {
        IsPlaying = true;
        if (LoadingStatus == LoadStatus.LOADED) film.Play();
        else if (LoadingStatus == LoadStatus.FAILED) _ = LoadAsync(url!, autoPlay: true);
        Show();
    }

    /// <summary>Fetches a film again that could not be had, without playing it.</summary>
    public void TryAgain()
    {
        if (LoadingStatus == LoadStatus.FAILED) _ = LoadAsync(url!);
    }

    public void Pause()
    {
        IsPlaying = false;
        film.Pause();
        Show();
    }

    /// <summary>Back to the first picture.</summary>
    public void Stop()
    {
        Pause();
        Progress = 0;
    }

    /// <summary>Lets go of the film.</summary>
    public void Cleanup()
    {
        requests++;
        (url, LoadingStatus, IsPlaying) = (null, LoadStatus.PENDING, false);
        source.Cleanup();
        Show();
    }

    /// <summary>Off, the film is only seen: whoever shows it decides when it plays.</summary>
    public void EnableInteractivity(bool canInteract) => controls.SetActive(canInteract);

    void OnButton()
    {
        if (IsPlaying) Pause();
        else Play();
    }

    void OnEnded()
    {
        IsPlaying = false;
        Show();
        OnVideoCompleted.Invoke();
    }

    void Fail(string message)
    {
        GELog.LogWarning($"VideoPanel error: {message}");
        (LoadingStatus, IsPlaying) = (LoadStatus.FAILED, false);
        Show();
        OnError.Invoke(message);
    }

    void Show()
    {
        var isThere = LoadingStatus is LoadStatus.LOADED or LoadStatus.FAILED;
        film.Screen.Color = LoadingStatus == LoadStatus.LOADED ? Color.White : Color.Clear;
        loading.Owner.SetActive(LoadingStatus == LoadStatus.LOADING);
        error.SetActive(LoadingStatus == LoadStatus.FAILED);
        button.Owner.SetActive(isThere);
        bar.Owner.SetActive(LoadingStatus == LoadStatus.LOADED);
        var (sign, name) = LoadingStatus == LoadStatus.FAILED ? (MaterialIconKind.Refresh, "TRY_AGAIN") : IsPlaying ? (MaterialIconKind.Pause, "PAUSE") : IsCompleted ? (MaterialIconKind.Replay, "REPLAY") : (MaterialIconKind.Play, "PLAY");
        button.Owner.GetBelow<VectorIcon>()!.Path = Icons.Path(sign);
        button.Label = I2Loc.Get($"Widgets/{name}");
        bar.SetWithoutNotify((float)Progress);
        Touch();
        if (wasPlaying == IsPlaying) return;
        wasPlaying = IsPlaying;
        OnPlaybackStateChanged.Invoke(IsPlaying);
    }

    void Touch()
    {
        touchedAt = Stage.Time.UnscaledNow;
        var seen = controls.Get<Group>()!;
        (seen.Alpha, seen.BlocksPointer) = (1, true);
    }

    public void OnPressed(PointerEvent e) => Touch();

    public void Animate(float seconds)
    {
        if (!IsPlaying || LoadingStatus != LoadStatus.LOADED) return;
        var before = pointer;
        pointer = Stage.Input.Pointers.Position;
        if (pointer is { } at && at != before && Transform.Contains(at)) Touch();
        var keys = Stage.Input.Selection;
        if (selected != keys.Current && (selected = keys.Current) is { } now && keys.IsByKeyboard && now.IsBelow(controls)) Touch();
        if (bar.CurrentState == ControlState.Pressed) Touch();
        else bar.SetWithoutNotify((float)Progress);
        var seen = controls.Get<Group>()!;
        seen.Alpha = 1 - Math.Clamp((float)(Stage.Time.UnscaledNow - touchedAt - ShowDuration) / FadeDuration, 0, 1);
        // a mouse that rests there has brought them before; a finger comes from nowhere, and wants to see them first
        seen.BlocksPointer = seen.Alpha > 0 || pointer is not null;
    }
}
