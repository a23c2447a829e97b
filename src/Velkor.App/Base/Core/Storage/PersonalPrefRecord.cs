namespace Velkor;

/// <summary>
/// A value that belongs to a person, not to the device: whoever signs in finds their own again, and nothing of those before. After a sign-out it
/// is still that of the person who has left.
/// </summary>
public sealed class PersonalPrefRecord<T>(string key, T fallback = default!) : PlayerPrefRecord<T>(key, fallback)
{
    protected override string Owner => QurelPlayerPrefs.p_ProfileId.p_Value;

    protected override string KeyOf(string name, string owner)
    {
        if (owner == "") return name;
        var own = $"{name}@{owner}";
        // what was kept before anybody was known is that of the first one
        if (Preferences.Current.Has(name) && !Preferences.Current.Has(own)) Preferences.Current.Move(name, own);
        return own;
    }
}
