using Velkor.Authorization;
using Velkor.Backend.Controls;
using Velkor.Engine;
using Velkor.Services.Authorization;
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
        Assert.True(app.Sees(Role.Dialog, "Something went wrong"));
        // and the next renewal works with what was stored
        app.Wait(5);
        app.Backend.Controls.ExpireAccessTokens();
        Assert.True(app.Await(() => ProfileManager.Existing.RefreshCurrentProfile()));
    }

    [Fact]
    public void A_bad_line_asks_nothing_while_they_sign_in_again()
    {
        using (var before = Open())
        {
            before.StartAsGuest();
            Assert.True(before.Await(() => AuthorizationManager.Existing.RegisterUser(new VorsaneRegisterUserRequest
            {
                Username = "ANNIKA", AuthType = AuthConstants.QurelAuth, Access = "Abcdefg1", Email = "annika@example.com", AgeVerification = true,
            })).IsSuccess);
        }
        using var app = Open();
        var controls = app.Backend.Controls;
        // the first answer is lost, the second says that the sign-in has ended
        controls.Fail("auth://auth/refresh_jwt", new RouteFailure { LosesAnswer = true, Times = 1 });
        controls.RefreshTokenLifetime = TimeSpan.Zero;
        app.Wait(10);
        controls.ExpireAccessTokens();
        foreach (var error in (string[])["can't connect", "Sign in again", "The access token has expired", "ProfileManager"]) app.ExpectError(error);
        app.AllowError("CustomizationManager");
        app.Start();
        app.Until(() => app.SeesText("You've been away for a while"), seconds: 20);
        app.Find(Role.Button, "OK").Press();
        app.Until(() => app.Sees(Role.TextField, "Password"));
        for (var second = 0; second < 60; second++)
        {
            app.Wait(1);
            Assert.Empty(app.FindAll(Role.Dialog));
        }
        controls.RefreshTokenLifetime = TimeSpan.FromDays(30);
        app.Find(Role.TextField, "User name or e-mail").Type("annika");
        app.Find(Role.TextField, "Password").Type("Abcdefg1");
        app.Find(Role.Button, "Sign in").Press();
        app.UntilHome();
        Assert.Equal("ANNIKA", ProfileManager.Existing.Current!.Username);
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
        app.PassWelcome();
        Assert.False(AuthorizationManager.IsLoggedIn);
        Assert.False(StartupManager.Existing.IsStarted);
        app.Find(Role.Button, "Start collecting").Press();
        app.UntilHome();
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
