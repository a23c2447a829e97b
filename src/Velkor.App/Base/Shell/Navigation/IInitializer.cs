namespace Velkor;

/// <summary>A component that is told when its screen is opened and left. It is looked for on the object that the screen's address names.</summary>
public interface IInitializer
{
    /// <summary>
    /// Called once the screen's objects stand, before any of them is started; on screens over the whole window also each time that they are shown
    /// again. Whoever needs the data is better off with <see cref="FeatureBook.Screen{TOpened}"/>, which gives them their type.
    /// </summary>
    void Initialize(object? initializerData) { }

    /// <summary>The person leaves the screen, forwards or back. It may be shown again.</summary>
    void TransitionOut() { }
}

/// <summary>A screen that can keep the person from going back, to ask about what is not saved yet.</summary>
public interface IEditableInitializer
{
    /// <summary>Answers whether the screen may be left.</summary>
    Task<bool> TryHaltAsync();
}
