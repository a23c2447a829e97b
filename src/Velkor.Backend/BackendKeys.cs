using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Velkor.Backend;

/// <summary>The secrets that are made at the first run and kept in files that only their owner can read.</summary>
public static class BackendKeys
{
    const string SigningKeyFile = "signing.key";
    const string CertificateFile = "certificate.pfx";

    /// <summary>The key that client and backend sign request headers with. Whoever asks first makes it, also anew when it is damaged.</summary>
    public static string ReadSigningKey(string dataFolder, Action<string>? log = null)
    {
        var path = Path.Combine(dataFolder, SigningKeyFile);
        if (File.Exists(path))
        {
            // a power cut can leave a file of zeros
            if (Guid.TryParseExact(Encoding.ASCII.GetString(Read(path)).Trim(), "D", out var known) && known != Guid.Empty) return known.ToString();
            log?.Invoke("The signing key is damaged and is made again.");
            File.Delete(path);
        }
        Store(path, Encoding.ASCII.GetBytes(new Guid(RandomNumberGenerator.GetBytes(16)).ToString()));
        return Encoding.ASCII.GetString(Read(path));
    }

    /// <summary>Whether a backend has ever run with this folder.</summary>
    public static bool AreIn(string dataFolder) => File.Exists(Path.Combine(dataFolder, CertificateFile));

    /// <summary>SHA-256 of the certificate of a backend with this folder, in hexadecimal digits: how an app in another process knows it.</summary>
    public static string ReadFingerprint(string dataFolder, Action<string> log)
    {
        using var certificate = ReadCertificate(dataFolder, log);
        return certificate.GetCertHashString(HashAlgorithmName.SHA256);
    }

    internal static X509Certificate2 ReadCertificate(string dataFolder, Action<string> log)
    {
        var path = Path.Combine(dataFolder, CertificateFile);
        if (File.Exists(path))
        {
            try
            {
                return X509CertificateLoader.LoadPkcs12(Read(path), null);
            }
            catch (CryptographicException exception)
            {
                log($"The certificate could not be read and is made again: {exception.Message}");
                File.Delete(path);
            }
        }
        var bytes = MakeCertificate();
        Store(path, bytes);
        return X509CertificateLoader.LoadPkcs12(bytes, null);
    }

    /// <summary>Makes a folder that only its owner can enter, and so each missing one above it: others may come to lie beside this one.</summary>
    internal static void MakeFolder(string path)
    {
        if (Directory.Exists(path)) return;
        if (Path.GetDirectoryName(path) is { Length: > 0 } parent) MakeFolder(parent);
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
        else Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    /// <summary>Makes a file that only its owner can read.</summary>
    internal static FileStream MakeFile(string path)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }

    static byte[] MakeCertificate()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256);
        // Clients know the certificate by its fingerprint alone, so its dates must never be what refuses it.
        using var certificate = request.CreateSelfSigned(
            new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero), new DateTimeOffset(2100, 1, 1, 0, 0, 0, TimeSpan.Zero));
        return certificate.Export(X509ContentType.Pfx);
    }

    // Scanners and backups hold a file for a moment; nobody does for three seconds.
    static byte[] Read(string path)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return File.ReadAllBytes(path);
            }
            catch (IOException) when (attempt < 30)
            {
                Thread.Sleep(100);
            }
        }
    }

    // Written beside its place and then moved: a process that is killed leaves either no file or a whole one.
    static void Store(string path, byte[] bytes)
    {
        MakeFolder(Path.GetDirectoryName(path)!);
        var half = $"{path}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}.new";
        using (var stream = MakeFile(half))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        try
        {
            File.Move(half, path, overwrite: false);
        }
        catch (IOException) when (File.Exists(path))
        {
            // Another process was first; its file is the one that counts.
            File.Delete(half);
        }
    }
}
