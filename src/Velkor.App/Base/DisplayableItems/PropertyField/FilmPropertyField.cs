using Velkor.Services.Textures;

namespace Velkor.Core.PropertyField;

/// <summary>Loads the film at an address, and the sound that lies beside it if there is one. Without an address there is none.</summary>
public sealed class FilmPropertyField : PropertyField, IPauseWatcher
{
    CancellationTokenSource? fetch;

    public required Film Film { get; init; }

    /// <summary>Off, the film is heard, unless the person has switched the app's sounds off or put its window away.</summary>
    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            Film.IsMuted = value || !SoundManager.IsSoundOn || Stage.Notices.IsPaused;
        }
    }

    /// <summary>Whether the film could not be had for want of a connection.</summary>
    public bool IsMissed { get; private set; }

    /// <summary>Told when the film can be played.</summary>
    public Action? Loaded { get; set; }

    public override async Task<(bool Success, string? Error)> SetValue(object? value)
    {
        Cleanup();
        if (value is not string { Length: > 0 } url) return (true, null);
        var token = (fetch = new CancellationTokenSource()).Token;
        try
        {
            var (picture, sound) = (WebRequest.Get(url), WebRequest.Get(Path.ChangeExtension(url, ".wav")));
            await Task.WhenAll(TextureService.SendWebRequestAsync(picture, token), TextureService.SendWebRequestAsync(sound, token));
            IsMissed = picture.IsNetworkError;
            if (picture.Error != "") return (false, $"Failed to fetch the film '{url}': {picture.Error}");
            await Film.Load(picture.Bytes, sound.Error == "" ? sound.Bytes : null, token);
        }
        catch (OperationCanceledException)
        {
            return (false, "Cancelled");
        }
        catch (InvalidDataException exception)
        {
            return (false, $"The film '{url}' cannot be played: {exception.Message}");
        }
        Loaded?.Invoke();
        return (true, null);
    }

    // the settings may be another screen's
    protected override void OnEnable() => IsMuted = IsMuted;

    public void OnApplicationPause(bool paused) => IsMuted = IsMuted;

    public override void Cleanup()
    {
        fetch?.Cancel();
        fetch = null;
        IsMissed = false;
        if (!Film.IsDestroyed) Film.Unload();
        base.Cleanup();
    }
}
