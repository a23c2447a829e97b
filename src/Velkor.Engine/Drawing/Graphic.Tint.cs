namespace Velkor.Engine;

public abstract partial class Graphic
{
    Color tint = Color.White;
    Routine? fade;

    /// <summary>Multiplies <see cref="Color"/> for a passing state, such as pressed or switched off, and leaves the colour itself alone.</summary>
    public Color Tint { get => tint; set => Set(ref tint, value); }

    /// <summary>Lets the tint change in some seconds, whatever the time scale. A later call takes over from where this one is.</summary>
    public void FadeTint(Color to, float seconds)
    {
        fade?.Stop();
        fade = null;
        if (seconds <= 0 || !IsRunning) Tint = to;
        else if (tint != to) fade = RunWhileActive(token => Fade(to, seconds, token));
    }

    async Task Fade(Color to, float seconds, CancellationToken token)
    {
        var from = tint;
        try
        {
            for (var passed = 0f; passed < seconds; passed += Stage.Time.UnscaledDelta)
            {
                Tint = Color.Lerp(from, to, passed / seconds);
                await Wait.NextFrame(token);
            }
            Tint = to;
        }
        catch (OperationCanceledException) when (!IsRunning)
        {
            // switched off half way: it comes back as it was meant to become
            Tint = to;
            throw;
        }
    }
}
