using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Seasons;

/// <summary>
/// Lets somebody see how their experience grows: the bar fills, the number rises, and the next level begins. What comes meanwhile is seen after it, and whatever nobody
/// looks at is there at once.
/// </summary>
sealed class LevelMotion : Component
{
    const float Shortest = 0.25f, Jumps = 0.18f;
    static readonly MotionProperty<LevelMotion, float> filling = new(static motion => motion.part, static (motion, part) => motion.Draw(motion.level, part));

    int level;
    float part;
    (int Level, float Part) goal;
    bool isMoving;
    string? whose;

    /// <summary>Shows the number of a level, and how much of it is done.</summary>
    public required Action<string, float> Drawn { get; init; }

    /// <summary>What jumps when a level is done, and how much larger it is then.</summary>
    public SceneObject? Number { get; init; }
    public float JumpsTo { get; init; } = 1.5f;

    /// <summary>Several may show the same level at once: one of them is heard.</summary>
    public bool IsHeard { get; init; }

    ProgressionModel? season;

    public void Show(ProgressionModel now)
    {
        season = now;
        // what somebody else has reached is no gain, nor what was reached in another season
        var owner = $"{ProfileManager.Instance?.ProfileId} {now.ProgressionInstanceId}";
        var isKnown = owner == whose && IsRunning;
        whose = owner;
        // who goes on after the last level has it done over and over
        goal = (now.IsInBonusLevel ? now.MaxLevel + now.BonusLevelCompletedCount : now.CurrentLevel, now.Share);
        if (!isKnown || goal.Level < level || Kit.WantsCalm)
        {
            (isMoving, level) = (false, goal.Level);
            // takes over from whatever still rises
            Owner.GetOrAdd<Motions>().Start(this, filling, goal.Part, 0);
            Draw(goal.Level, goal.Part);
        }
        else if (!isMoving)
        {
            isMoving = true;
            Run(async token =>
            {
                await RedemptionCelebrationManager.UntilSeen(token);
                Go();
            });
        }
    }

    void Go()
    {
        isMoving = (level, part) != goal;
        if (!isMoving)
        {
            // the words may have changed all the same
            Draw(level, part);
            return;
        }
        var rises = level < goal.Level;
        Owner.GetOrAdd<Motions>().Start(this, filling, rises ? 1 : goal.Part, Math.Max(Shortest, 1f / Math.Max(1, goal.Level - level)), Easing.CubicOut, () =>
        {
            if (rises)
            {
                // after the last level the bar stays full
                Draw(level + 1, season is { IsAtEnd: true } && level + 1 == goal.Level ? 1 : 0);
                Jump();
            }
            Go();
        });
    }

    void Jump()
    {
        if (IsHeard && IsRunning) Sounds.Play(Sound.LevelUp);
        if (Number is { } number) number.ScaleTo(JumpsTo, Jumps, Easing.BackOut, () => number.ScaleTo(1, Jumps));
    }

    void Draw(int to, float share)
    {
        (level, part) = (to, share);
        Drawn(season is { IsInBonusLevel: true } ? I2Loc.Get("Progressions/BONUS") : I2Loc.Get("Progressions/LEVEL", $"{Math.Min(to + 1, season?.MaxLevel ?? 0)}"), share);
    }
}

static class SeasonKit
{
    /// <summary>The cord on which experience grows.</summary>
    public static ProgressBar AddExperience(this SceneObject parent, float height = Space.One)
    {
        var bar = parent.AddProgress(height: height);
        bar.Owner.Get<Panel>()!.Color = Color.Black.WithAlpha(0.42f);
        bar.Fill!.Get<Panel>()!.Color = Theme.Current.Accent;
        return bar;
    }

    /// <summary>The metal of the pass, and of all that it brings.</summary>
    public static readonly Color Gold = Color.Parse("#E9B04A");

    /// <summary>The colour of seasons everywhere.</summary>
    public static readonly Color Purple = Color.Parse("#5A35C9");
}
