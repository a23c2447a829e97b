/*
 * Overrides a record's storage steps so that values live in the protected store, with the move
 * from plain preferences done inside the read.
 */
namespace Velkor;

/// <summary>A credential: kept in the protected store. One found among the plain preferences is moved there once.</summary>
public sealed class ProtectedPrefRecord(string key) : PlayerPrefRecord<string>(key, "")
{
    public override bool Exists() => ProtectedStore.Current.Has(Key) || Preferences.Current.Has(Key);

    protected override string Read()
    {
        if (Preferences.Current.Has(Key))
        {
            var plain = Preferences.Current.GetText(Key);
            // A value already protected wins; the plain one is then dropped.
            if (!ProtectedStore.Current.Has(Key)) ProtectedStore.Current.SetText(Key, plain);
            Preferences.Current.Delete(Key);
        }
        return ProtectedStore.Current.GetText(Key);
    }

    protected override void Write(string value)
    {
        // Empty is kept as absence, so Exists gives false afterwards.
        if (string.IsNullOrEmpty(value)) Delete();
        else ProtectedStore.Current.SetText(Key, value);
    }

    protected override void Delete()
    {
        ProtectedStore.Current.Delete(Key);
        // A plain copy left here would come back with the next read.
        Preferences.Current.Delete(Key);
    }
}
