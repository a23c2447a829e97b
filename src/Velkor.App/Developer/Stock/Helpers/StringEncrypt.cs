using System.Security.Cryptography;
using System.Text;

namespace Velkor;

/// <summary>
/// The form in which passwords lie among the preferences. Its pass phrase is made at the first need and kept with the credentials.
/// </summary>
public static class StringEncrypt
{
    const string PassPhraseName = "string_encrypt_pass_phrase";
    const int PassPhraseLength = 33;

    public static string Encrypt(string text)
    {
        using var cipher = MakeCipher();
        return Convert.ToBase64String(cipher.EncryptEcb(Encoding.UTF8.GetBytes(text), PaddingMode.PKCS7));
    }

    /// <summary>The plain text, or "Wrong Input. " with the reason.</summary>
    public static string Decrypt(string text)
    {
        try
        {
            using var cipher = MakeCipher();
            return Encoding.UTF8.GetString(cipher.DecryptEcb(Convert.FromBase64String(text), PaddingMode.PKCS7));
        }
        catch (Exception exception) when (exception is CryptographicException or FormatException)
        {
            GELog.LogWarning($"An encrypted text cannot be read: {exception.Message}");
            return "Wrong Input. " + exception.Message;
        }
    }

    static TripleDES MakeCipher()
    {
        var key = MD5.HashData(Encoding.ASCII.GetBytes(PassPhrase()));
        var cipher = TripleDES.Create();
        // a key of two parts uses the first one twice; not every system completes it by itself
        cipher.Key = [.. key, .. key[..8]];
        return cipher;
    }

    static string PassPhrase()
    {
        var store = ProtectedStore.Current;
        if (!store.Has(PassPhraseName))
            store.SetText(PassPhraseName, RandomNumberGenerator.GetString([.. Enumerable.Range('!', '~' - '!' + 1).Select(code => (char)code)], PassPhraseLength));
        return store.GetText(PassPhraseName);
    }
}
