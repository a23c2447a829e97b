using System.IO.Compression;
using System.Runtime.CompilerServices;
using Velkor.Testing;

namespace Velkor.App.Tests;

/// <summary>
/// Opens data folders as earlier versions have left them: the preferences, the credentials with their key, and the backend's folder without its
/// pictures. They are kept for good, since somebody's collection lies in such a folder.
/// </summary>
public sealed class StoredFolderTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("velkor-stored-").FullName;

    [Theory]
    [InlineData("2026-12")]
    public void A_guest_of_an_earlier_version_finds_everything_again(string version)
    {
        ZipFile.ExtractToDirectory(Path.Combine(Here(), "Folders", version + ".zip"), folder);
        using var app = new AppDriver(new AppDriverOptions { DataFolder = folder }).PrepareApp();
        app.Start();
        app.UntilHome();

        var guest = ProfileManager.Existing.Current!;
        Assert.Equal("1828a3f0-e94b-eb91-81e3-12bcf19ac41a", guest.Id);
        using var client = app.NewClient();
        client.Token = QurelPlayerPrefs.p_VorsaneToken.p_Value;
        var social = app.Meanwhile(() => client.Post("users://social/get_social", $$"""{"id": "{{guest.Id}}", "following": true}"""));
        Assert.Contains("BettinaPacks", social.Text);
    }

    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
