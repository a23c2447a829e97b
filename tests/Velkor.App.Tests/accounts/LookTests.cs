using System.Globalization;
using Velkor.Engine;
using Velkor.Testing;

namespace Velkor.App.Tests.Accounts;

public sealed class LookTests : AccountsTest
{
    static readonly WindowShape[] shapes = [new(750, 1334), new(400, 700), new(1600, 1200)];

    [Theory]
    [InlineData("English")]
    [InlineData("German")]
    public void Look(string language)
    {
        AppSettings.language.p_Value = language;
        Localization.Current.Language = Language.Named(language)!;
        App.Start();
        App.Until(() => App.FindAll(Role.Button).Count >= 2 && !IsBusy);
        App.Wait(2);
        App.Screenshot($"welcome {language}", shapes);
        App.FindAll(Role.Button)[1].Press();
        App.Until(() => App.FindAll(Role.TextField).Count == 2 && !IsBusy);
        App.Wait(1);
        App.Screenshot($"signin {language}", shapes);
        App.FindAll(Role.Button)[^1].Press();
        App.Wait(1);
        App.Screenshot($"choice {language}", shapes);
        App.FindAll(Role.Button)[2].Press();
        App.Wait(1);
        foreach (var field in App.FindAll(Role.TextField)) field.Type("abc");
        App.Press(Key.Enter);
        App.Wait(1);
        App.Screenshot($"signup {language}", shapes);
    }
}
