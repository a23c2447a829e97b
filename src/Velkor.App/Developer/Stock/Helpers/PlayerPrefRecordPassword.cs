namespace Velkor;

/// <summary>A text that lies encrypted among the preferences. One from before that is encrypted when it is first read.</summary>
public sealed class PlayerPrefRecordPassword(string key, string fallback = "") : PlayerPrefRecord<string>(key, fallback)
{
    public const string ENCRYPTION_OCCURRED = "password_encryption_occured";

    /// <summary>Says it for all passwords at once.</summary>
    public static readonly PlayerPrefRecord<bool> HasBeenEncrypted = new(ENCRYPTION_OCCURRED);

    protected override string Read()
    {
        var stored = base.Read();
        if (HasBeenEncrypted) return StringEncrypt.Decrypt(stored);
        Write(stored);
        return stored;
    }

    protected override void Write(string value)
    {
        HasBeenEncrypted.p_Value = true;
        base.Write(StringEncrypt.Encrypt(value));
    }
}
