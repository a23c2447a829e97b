namespace Velkor.UI;

/// <summary>Stands between two editions, and says what day it is and who goes there.</summary>
public sealed class Slanwick18Transition : Component
{
    public required Label UserNameText { get; init; }
    public required Label DateText { get; init; }

    protected override void OnEnable()
    {
        SetDate();
        SetUsername();
        OwnProfile.Current.Changed.Add(SetUsername);
    }

    protected override void OnDisable() => OwnProfile.Current.Changed.Remove(SetUsername);

    void SetDate() => DateText.Text = Stage.Run.Clock.GetLocalNow().ToString("d", CultureUtility.Current).Replace('/', '.');

    void SetUsername() => UserNameText.Text = OwnProfile.Current.Model?.Username ?? "";
}
