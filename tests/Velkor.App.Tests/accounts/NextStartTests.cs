using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Accounts;

/// <summary>A guest closes the app and starts it again on the same machine.</summary>
public sealed class NextStartTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("velkor-next-start-").FullName;

    AppDriver Open() => new AppDriver(new AppDriverOptions { DataFolder = folder }).PrepareApp();

    string BecomeGuest()
    {
        using var app = Open();
        app.StartAsGuest();
        return ProfileManager.Existing.ProfileId;
    }

    [Fact]
    public void They_are_recognised()
    {
        var guest = BecomeGuest();
        using var app = Open();
        app.Start();
        app.UntilHome();
        Assert.Equal((guest, 1000), (ProfileManager.Existing.Current!.Id, OwnProfile.Current.Model!.Coins));
        Assert.Single(app.Backend.Controls.Journal, entry => entry.Route == "auth://auth/refresh_jwt");
        Assert.DoesNotContain(app.Backend.Controls.Journal, entry => entry.Route == "auth://auth/register_guest");
        var plain = File.ReadAllText(Path.Combine(folder, "preferences.json"));
        Assert.DoesNotContain(QurelPlayerPrefs.p_VorsaneRefreshToken.p_Value, plain, StringComparison.Ordinal);
    }

    [Fact]
    public void A_renewal_that_fails_for_a_moment_signs_nobody_out()
    {
        var guest = BecomeGuest();
        using var app = Open();
        _ = app.Backend;
        app.Backend.Controls.Fail("auth://auth/refresh_jwt", new RouteFailure { Status = 503, Times = 1 });
        app.ExpectError("503");
        app.Start();
        app.UntilHome();
        Assert.Equal(guest, ProfileManager.Existing.Current!.Id);
        // and the next renewal works with what was stored
        app.Wait(5);
        app.Backend.Controls.ExpireAccessTokens();
        Assert.True(app.Await(() => ProfileManager.Existing.RefreshCurrentProfile()));
    }

    [Fact]
    public void A_backend_that_no_longer_knows_them_lets_them_start_anew()
    {
        BecomeGuest();
        Directory.Delete(Path.Combine(folder, "backend"), recursive: true);
        using var app = Open();
        app.ExpectError("Sign in again");
        app.Start();
        app.Until(() => app.Sees(Role.Button, "OK"));
        app.Wait(0.3);
        app.Find(Role.Button, "OK").Press();
        app.Until(() => app.Sees(Role.Button, "Start collecting") && NavigationManager.Existing.Navigating == false);
        Assert.False(AuthorizationManager.IsLoggedIn);
        Assert.False(StartupManager.Existing.IsStarted);
        app.Find(Role.Button, "Start collecting").Press();
        app.UntilHome();
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
