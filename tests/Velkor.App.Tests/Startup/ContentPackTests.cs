using System.IO.Compression;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests;

/// <summary>The content that comes before the first screen.</summary>
public sealed class ContentPackTests : AppTest
{
    public ContentPackTests() => App.PrepareApp();

    string Folder => Path.Combine(App.Run.DataFolder, "Content");

    string Events => string.Join(' ', File.ReadLines(Path.Combine(App.Run.DataFolder, "events.jsonl"))
        .Where(static line => line.Contains("contentpacks.", StringComparison.Ordinal)).Select(static line => line.Split("contentpacks.download_")[1].Split('"')[0]));

    static bool HasPictures => ContentPacksManager.Existing.Find(URLs.GetPropImageUrl("coin")!) is { Length: > 1000 };

    [Fact]
    public void It_is_brought_once_and_home_waits_for_it()
    {
        App.StartAsGuest();
        Assert.True(HasPictures);
        Assert.Equal("begin complete", Events);
        // the next start finds it here
        Assert.True(App.Await(ContentPacksDownloadManager.Create().StartupAsync));
        Assert.Equal("begin complete", Events);
    }

    [Fact]
    public void What_was_taken_away_half_way_goes_on_where_it_stopped()
    {
        App.SignInGuest();
        var request = WebRequest.Get("https://pellan.velkor.example/packs/things-pellan.zip");
        App.Await(request.Send);
        var half = request.Bytes[..(request.Bytes.Length / 2)];
        // known again afterwards
        half[5000] ^= 255;
        Directory.CreateDirectory(Folder);
        File.WriteAllBytes(Path.Combine(Folder, request.GetResponseHeader("ETag")!.Trim('"') + ".part"), half);
        App.Start();
        App.UntilHome();
        var whole = File.ReadAllBytes(Assert.Single(Directory.GetFiles(Folder)));
        Assert.Equal((request.Bytes.Length, half[5000]), (whole.Length, whole[5000]));
        Assert.Equal(request.Bytes[half.Length..], whole[half.Length..]);
    }

    [Theory]
    [InlineData("twice")]
    [InlineData("huge")]
    public void A_strange_pack_is_thrown_away_and_comes_anew(string kind)
    {
        App.StartAsGuest();
        var path = Assert.Single(Directory.GetFiles(Folder));
        using (var archive = ZipFile.Open(path, ZipArchiveMode.Update))
        {
            if (kind == "twice") archive.CreateEntry(archive.Entries[0].FullName);
            else
            {
                using var content = archive.CreateEntry("images/props/coin-2.png", CompressionLevel.Fastest).Open();
                for (var megabyte = 0; megabyte < 80; megabyte++) content.Write(new byte[1 << 20]);
            }
        }
        App.ExpectError("The content pack is damaged");
        Assert.False(App.Await(ContentPacksManager.Create().StartupAsync));
        Assert.Empty(Directory.GetFiles(Folder));
    }

    [Fact]
    public void After_a_failure_it_waits_until_somebody_tries_again()
    {
        // a file where the folder should be
        File.WriteAllText(Folder, "");
        App.SignInGuest();
        App.Start();
        App.Until(() => App.Sees(Role.Button, "Try again"));
        App.Wait(3);
        Assert.False(StartupManager.Existing.IsStarted);
        File.Delete(Folder);
        App.Find(Role.Button, "Try again").Press();
        App.UntilHome();
        Assert.True(HasPictures);
        Assert.Equal("begin failed retry begin complete", Events);
    }

    [Fact]
    public void Over_a_mobile_line_it_asks_first()
    {
        using (App.Run.Enter()) ExtendedPlayerPrefs.SetBool("claimsMobileLine", true);
        App.SignInGuest();
        App.Start();
        App.Until(() => App.Sees(Role.Button, "Continue"));
        App.Wait(3);
        Assert.False(Directory.Exists(Folder));
        App.Find(Role.Button, "Continue").Press();
        App.UntilHome();
        Assert.True(HasPictures);
    }

    [Fact]
    public void The_keyboard_finds_a_tip_only_when_there_is_one()
    {
        App.Open(SceneNames.Splash);
        App.Wait(1);
        App.Press(Key.Tab);
        Assert.Null(App.Stage.Input.Selection.Current);
        App.Wait(4);
        App.Press(Key.Tab);
        Assert.NotEqual("", App.Stage.Input.Selection.Current?.Get<Button>()?.Label ?? "");
    }

    [Fact]
    public void Whoever_tries_again_reads_how_much_is_there_and_is_not_told_at_once_that_it_takes_long()
    {
        App.Open(SceneNames.Splash);
        var splash = SplashScreenController.Existing;
        splash.ShowRetryConfirmation(() =>
        {
            splash.SetStatus(SplashScreenController.UIState.Downloading);
            splash.IncrementDownloadingBar(0, 3 << 20);
        });
        App.Wait(7);
        App.Find(Role.Button, "Try again").Press();
        App.Wait(1);
        Assert.Equal((true, false), (App.SeesText("0% (0B / 3MB)"), App.SeesText("longer than usual")));
        App.Wait(5);
        Assert.True(App.SeesText("3MB) · This takes longer than usual"));
    }
}
