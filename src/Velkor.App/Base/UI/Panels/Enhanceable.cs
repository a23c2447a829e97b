namespace Velkor.UI;

/// <summary>
/// Has a level between 0 (small, closed, faint) and 1, and shows it. Others can follow: then one movement changes sizes, colours and places
/// together. A plain one shows nothing by itself and only leads.
/// </summary>
public class Enhanceable : Component
{
    const float Tolerance = 1e-6f;

    readonly List<Enhanceable> synchronies = [];
    bool isActive = true;
    float? targetLevel;
    Action? onEnhanceTargetComplete;

    /// <summary>
    /// Given to begin with, it is shown without any movement. Curves that swing beyond their end lead it out of 0 to 1 for a moment.
    /// </summary>
    public float Level { get; set; }

    /// <summary>Told with each level that is shown.</summary>
    public Signal<float> OnEnhance { get; } = new();

    /// <summary>Brings it to a level, in the way of its kind.</summary>
    public virtual void Enhance(float level) => SetLevel(level);

    /// <summary>Brings it to a level at once.</summary>
    public void SetLevel(float level)
    {
        Level = level;
        Sync();
    }

    public void Reset() => SetLevel(0);

    /// <param name="onComplete">Called when the level gets there. It takes the place of an earlier callback that still waits.</param>
    public void Minimize(Action? onComplete = null) => EnhanceTo(0, onComplete);

    /// <inheritdoc cref="Minimize"/>
    public void Maximize(Action? onComplete = null) => EnhanceTo(1, onComplete);

    void EnhanceTo(float level, Action? onComplete)
    {
        (targetLevel, onEnhanceTargetComplete) = (level, onComplete);
        Enhance(level);
    }

    /// <summary>Switched off, it and its followers keep their looks and tell nobody, whatever the level does.</summary>
    public void SetActive(bool active)
    {
        isActive = active;
        foreach (var follower in synchronies) follower.SetActive(active);
    }

    /// <summary>Adds a follower, which gets every level from now on.</summary>
    public void AddSynchrony(Enhanceable follower)
    {
        if (synchronies.Contains(follower)) GELog.LogWarning("Attempting to add synchrony that already synchronizing!");
        else synchronies.Add(follower);
    }

    public void RemoveSynchrony(Enhanceable follower)
    {
        if (!synchronies.Remove(follower)) GELog.LogWarning("Attempting to remove synchrony that isn't synchronizing!");
    }

    /// <summary>Shows the level.</summary>
    protected virtual void RefreshLevel() { }

    void Sync()
    {
        if (!isActive || IsDestroyed) return;
        RefreshLevel();
        synchronies.RemoveAll(static follower => follower.IsDestroyed);
        // by number: a follower may bring further ones
        for (var i = 0; i < synchronies.Count; i++) synchronies[i].Enhance(Level);
        if (targetLevel is { } target && MathF.Abs(Level - target) <= Tolerance)
        {
            targetLevel = null;
            onEnhanceTargetComplete?.Invoke();
            // also one that was given inside the call: panels that open and close each other come to rest
            onEnhanceTargetComplete = null;
        }
        OnEnhance.Invoke(Level);
    }

    protected override void OnCreate() => Run(async token =>
    {
        Sync();
        // what is measured of other objects is known only once the first frame is laid out
        await Wait.EndOfFrame(token);
        Sync();
    });
}
