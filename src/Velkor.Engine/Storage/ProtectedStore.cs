using System.Security.Cryptography;
using System.Text.Json;

namespace Velkor.Engine;

/// <summary>
/// Texts that are nobody's business: tokens and other credentials. They lie on the disk encrypted, and the key in a file that only the user
/// can read. They are saved like <see cref="Preferences"/> and never written to the log.
/// </summary>
public sealed class ProtectedStore : IDisposable
{
    const int KeyLength = 32, NonceLength = 12, TagLength = 16;
    static readonly RunSlot<ProtectedStore> slot = new();

    readonly Lock gate = new();
    readonly byte[] key;
    readonly Dictionary<string, string> texts;
    readonly AutoSave saving;

    internal ProtectedStore(AppRun run)
    {
        var keyFile = new KeptFile(Path.Combine(run.DataFolder, "credentials.key"), run.Log);
        key = keyFile.Read(ReadKey) ?? MakeKey(keyFile);
        if (!keyFile.IsDouble) KeepCopy(keyFile, run.Log);
        var file = new KeptFile(Path.Combine(run.DataFolder, "credentials"), run.Log);
        texts = file.Read(Decrypt) ?? [];
        saving = new AutoSave(run, file, Encrypt);
    }

    public static ProtectedStore Current => slot.Get(static () => new ProtectedStore(AppRun.Current));

    public string GetText(string name, string fallback = "")
    {
        lock (gate) return texts.GetValueOrDefault(name, fallback);
    }

    public void SetText(string name, string text)
    {
        lock (gate)
        {
            if (texts.TryGetValue(name, out var held) && held == text) return;
            texts[name] = text;
        }
        saving.Mark();
    }

    public bool Has(string name)
    {
        lock (gate) return texts.ContainsKey(name);
    }

    public void Delete(string name)
    {
        lock (gate)
            if (!texts.Remove(name)) return;
        saving.Mark();
    }

    /// <inheritdoc cref="Preferences.Save"/>
    public Task<bool> Save() => saving.Save();

    static byte[] ReadKey(byte[] content) => content.Length == KeyLength ? content : throw new InvalidDataException("The key has a wrong length.");

    static byte[] MakeKey(KeptFile file)
    {
        var made = RandomNumberGenerator.GetBytes(KeyLength);
        file.Write(made);
        return made;
    }

    // Without the key all credentials are lost, and with a guest's the whole collection. It is written once, so it gets its copy here.
    void KeepCopy(KeptFile file, RunLog log)
    {
        try
        {
            file.Write(key);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            log.Exception(exception, "The key of the credentials has no copy; the next start tries again.");
        }
    }

    // The file is nonce, tag and ciphertext, in this order.
    byte[] Encrypt()
    {
        byte[] plain;
        lock (gate) plain = JsonSerializer.SerializeToUtf8Bytes(texts);
        var content = new byte[NonceLength + TagLength + plain.Length];
        var nonce = content.AsSpan(0, NonceLength);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(key, TagLength);
        cipher.Encrypt(nonce, plain, content.AsSpan(NonceLength + TagLength), content.AsSpan(NonceLength, TagLength));
        CryptographicOperations.ZeroMemory(plain);
        return content;
    }

    Dictionary<string, string> Decrypt(byte[] content)
    {
        if (content.Length < NonceLength + TagLength) throw new InvalidDataException("It is too short.");
        var plain = new byte[content.Length - NonceLength - TagLength];
        using var cipher = new AesGcm(key, TagLength);
        cipher.Decrypt(content.AsSpan(0, NonceLength), content.AsSpan(NonceLength + TagLength), content.AsSpan(NonceLength, TagLength), plain);
        return JsonSerializer.Deserialize<Dictionary<string, string>>(plain)!;
    }

    public void Dispose() => saving.Dispose();
}
