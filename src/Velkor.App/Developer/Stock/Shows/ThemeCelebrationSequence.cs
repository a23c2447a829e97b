using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>What a themed celebration is about.</summary>
/// <param name="Key">The look of its timelines.</param>
public record ThemeData(string Key)
{
    public virtual string OutroKey => "Outro";
}

/// <summary>A step of a journey, which may be the last one.</summary>
public sealed record CampaignThemeData(string Key, string? ImageURL, int Tier, bool IsFinal) : ThemeData(Key)
{
    public override string OutroKey => IsFinal ? "Complete" : "Increment";
}

public sealed class ThemeCelebrationSequenceData : DirectorSetSequenceData
{
    public ThemeCelebrationSequenceData(ThemeData theme)
    {
        Theme = theme;
        AddGroup(ThemeCelebrationSequence.THEME_GROUP, theme.Key, "BGOpen", "BGClose", "CamIn", "CamOut", "Intro", "Next", theme.OutroKey);
    }

    public ThemeData Theme { get; }
}

/// <summary>
/// What frames a celebration: an intro that says what it is for, something for each step, and an outro. Its host calls <see cref="PlayTheme"/>,
/// <see cref="PlayNext"/> as often as it likes, and then <see cref="EndTheme"/>.
/// </summary>
public sealed class ThemeCelebrationSequence : CelebrationSequence<ThemeCelebrationSequenceData>
{
    public const string THEME_GROUP = "Theme";
    const string Intro = "Intro", Next = "Next", ForcedIntroEnd = "ForceIntroEnd";

    enum SequenceState { None, Init, Intro, Next, End, Exit }

    readonly List<ThemeCelebrationView> views = [];
    SequenceState state;
    Action? introEnded, outroEnded;
    Routine? loading;

    /// <param name="completed">Called once, when the intro has been seen.</param>
    public void PlayTheme(Action completed)
    {
        introEnded = completed;
        Play();
    }

    public void PlayNext()
    {
        if (state is SequenceState.End or SequenceState.Exit) return;
        state = SequenceState.Next;
        PlaySet(THEME_GROUP, Next);
    }

    /// <param name="completed">Called when the outro has been seen, too, and nothing is left.</param>
    public void EndTheme(Action completed)
    {
        if (state is SequenceState.End or SequenceState.Exit) return;
        (state, outroEnded) = (SequenceState.End, completed);
        StopDirectors(Intro, Next);
        if (Data is null || !PlaySet(THEME_GROUP, Data.Theme.OutroKey, Skip)) Skip();
    }

    public override void Play()
    {
        if (Data is not { Theme: var theme })
        {
            Exit();
            return;
        }
        state = SequenceState.Init;
        GELog.Log($"--- Playing themed celebration ({theme.Key})---");
        Restart(ref loading, async token =>
        {
            if (views.Count > 0) await Busy.While(() => Task.WhenAll(views.Select(view => view.Init(theme, token))));
            token.ThrowIfCancellationRequested();
            state = SequenceState.Intro;
            PlaySet(THEME_GROUP, BG_OPEN_KEY);
            PlaySet(THEME_GROUP, CAMERA_IN_KEY);
            if (!PlaySet(THEME_GROUP, Intro, SkipIntro, new DirectorTimelineEventCallback(ForcedIntroEnd, SkipIntro))) SkipIntro();
        });
    }

    void SkipIntro()
    {
        if (state == SequenceState.Intro) Skip();
    }

    public override void Skip()
    {
        if (state == SequenceState.Intro)
        {
            // its end and the event before it may both say so
            var told = introEnded;
            introEnded = null;
            told?.Invoke();
        }
        else if (state == SequenceState.End) Exit();
    }

    void Exit()
    {
        var told = outroEnded;
        state = SequenceState.Exit;
        Complete();
        told?.Invoke();
    }

    protected override void ViewAdded(SceneObject view, string groupKey, string setKey)
    {
        if (view.Get<ThemeCelebrationView>() is { } themed) views.Add(themed);
    }

    public override void Reset()
    {
        loading?.Stop();
        (state, introEnded, outroEnded) = (SequenceState.None, null, null);
        views.Clear();
        base.Reset();
    }
}

/// <summary>Shows what a theme is about while its timelines play.</summary>
public abstract class ThemeCelebrationView : Component
{
    /// <summary>Fetches what it shows, and tells whether it can show it.</summary>
    public abstract Task<bool> Init(ThemeData data, CancellationToken token);
}

/// <summary>A journey's picture, and the steps that it goes from and to.</summary>
public sealed class CampaignCelebrationView : ThemeCelebrationView
{
    public required Label PreviousTierText { get; init; }
    public required Label CurrentTierText { get; init; }
    public required TextureFetchAsync TextureFetch { get; init; }

    public override async Task<bool> Init(ThemeData data, CancellationToken token)
    {
        if (data is not CampaignThemeData campaign)
        {
            GELog.LogError("Campaign theme data is null");
            return false;
        }
        (PreviousTierText.Text, CurrentTierText.Text) = ($"{campaign.Tier - 1}", $"{campaign.Tier}");
        if (string.IsNullOrEmpty(campaign.ImageURL)) return true;
        TextureFetch.Init(campaign.ImageURL);
        await TextureFetch.FetchAsync().WaitAsync(token);
        return true;
    }
}
