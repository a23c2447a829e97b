using Velkor.Customization;
using Velkor.Profile;
using Velkor.Testing;

namespace Velkor.App.Tests.Customization;

public sealed class CustomizationOptionsTests : AppTest
{
    [Fact]
    public void What_can_be_had_comes_first_and_secrets_stay_secret()
    {
        App.PrepareApp().SignInGuest();
        App.ExpectError("what broken shows cannot be read");
        var options = new CustomizationOptions([
            Face("hidden", "unlock", "hidden"), Face("unknown", "unlock", "unknown"), Face("locked", "unlock", "disabled"), Face("free", "immediate", "disabled"),
            Face("won", "unlock", "hidden"), Face("broken", "immediate", "disabled") with { Data = "{" }, Face("strange", "", "") with { CustomizationType = "hat" },
            Face("word", "immediate", "disabled") with { CustomizationType = "user_title1", Data = """{"title": "Early"}""" },
            Face("free", "immediate", "disabled") with { Name = "Newer" },
        ]);
        var own = new ProfileCustomization(new CustomizationData { UnlockedAvatars = ["won"] });

        Assert.Equal(["free", "won", "broken", "locked", "unknown"], options.GetAll<AvatarCustomizationDefinition>().Sorted(own).Select(static face => face.Id));
        Assert.Equal(("Newer", "free.png"), options.TryGet<AvatarCustomizationDefinition>("free", out var free) ? (free.Name, free.Image) : default);
        Assert.Equal("Early", options.TryGet<UserTitleCustomizationDefinition>("word", out var word) ? word.Name : null);
        Assert.False(options.TryGet<UserTitleCustomizationDefinition>("free", out _));
        Assert.False(options.HasAll(["free", "strange"]));
    }

    static CustomizationDefinitionData Face(string id, string acquisition, string visibility) => new()
    {
        Id = id,
        Name = id,
        CustomizationType = "avatar",
        Acquisition = acquisition,
        LockedVisibility = visibility,
        Data = $$"""{"image": "{{id}}.png"}""",
    };
}
