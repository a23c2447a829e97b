using Velkor.Collectibles;
using Velkor.Core.AdjustableVisuals;
using Velkor.Engine;
using Velkor.Redemption;
using Velkor.Testing;

namespace Velkor.App.Tests.Redemption;

public sealed class CelebrationFxTests : AppTest
{
    [Theory]
    [InlineData("", "base", false, "default")]
    [InlineData("burst,other", "base", false, "burst")]
    [InlineData("unknown,burst", "base", false, "default")]
    [InlineData("burst", "prism", false, "burst", "Prism")]
    [InlineData("burst", "prism", true, "default")]
    public void A_card_is_celebrated_by_its_own_key_and_by_its_version(string keys, string version, bool useDefault, params string[] expected)
    {
        App.PrepareApp().StartAsGuest();
        App.Stage.Root.New("Celebrations").Add(new CelebrationFxFactory
        {
            CommonVFXTemplateGroup = new CelebrationFxTemplateGroup()
                .Add(CelebrationFxTemplateType.Reveal, "default", Named("default"))
                .Add(CelebrationFxTemplateType.Reveal, "burst", Named("burst"))
                .Add(CelebrationFxTemplateType.Parallel, "Prism", Named("Prism")),
        });
        var card = new CollectibleModel(new UnopenableCollectibleDefinitionDTO { ParallelId = $"parallel-{version}", CelebrationEffects = [.. keys.Split(',', StringSplitOptions.RemoveEmptyEntries)] }, "me");
        var place = App.Stage.Root.New("Place");
        var celebration = new CelebrationFxController();
        App.Await(() => celebration.Initialize(card, new CelebrationFxView(place, new Dictionary<string, SceneObject>()), new VfxViewData(), useDefault));
        Assert.Equal(expected, place.Children.Select(static child => child.Name));
        celebration.Cleanup();
        Assert.Empty(place.Children);
        Assert.False(App.Await(() => celebration.Play(true)));

        static Func<SceneObject, CelebrationFx> Named(string name) => parent => parent.New(name).Add<CelebrationFx>();
    }

    /// <summary>Wins one gold card and waits until its face is seen.</summary>
    void Reveal(bool isWanted)
    {
        App.WatchesCelebrations = true;
        App.PrepareApp().StartAsGuest();
        AdjustableVisualManager.Existing.SetValue(KeyType.CollectibleRedemptionFX, isWanted);
        var request = new CollectibleFindRequest { Mode = CollectionMode.ALL_CARDS, ProfileId = ProfileManager.Existing.ProfileId, Page = 1, PageCount = 1 }
            .Where(new Dictionary<string, object?> { ["parallel_id"] = "parallel-aurum", ["is_award"] = false });
        var card = App.Await(() => CollectibleManager.Existing.GetCollectiblesWithCount(request)).Data!.Things[0].Id;
        var granted = App.Meanwhile(() => App.Backend.Controls.Grant(ProfileManager.Existing.ProfileId, $$"""{"collectibles": {"{{card}}": 1} }"""));
        _ = RedemptionAcquisitionHelper.AcquireAsync(JsonMapper.Read<RedemptionResponseData>(granted)!);
        App.Until(() => App.SeesText("Aurum, 25 made"), seconds: 10);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_rare_card_shines_while_it_is_shown_unless_people_want_it_calm(bool isWanted)
    {
        Reveal(isWanted);
        App.Wait(0.6);
        App.Screenshot($"celebrated {isWanted}");
        Assert.Equal(isWanted, Rim() is { Alpha: > 0.5f });
        App.FindAll(Role.Button).Last(static button => button.Label == "Continue").Press();
        App.Until(() => Rim() is null or { Alpha: 0 });

        Group? Rim() => App.Stage.Root.GetBelow<CelebrationFx>()?.Owner.Find("Rim")?.Get<Group>();
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.4)]
    [InlineData(0.9)]
    public void It_can_be_left_in_the_middle(double after)
    {
        Reveal(isWanted: true);
        App.Wait(after);
        App.Press(Key.Escape);
        App.Until(() => App.Stage.Root.GetBelow<TurnCard>() is null);
        // the next rare card gets the same effects, and nobody shall know that before it is turned
        var idle = App.Stage.Root.GetAllBelow<CelebrationFx>(withInactive: true);
        Assert.NotEmpty(idle);
        Assert.All(idle, static effect => Assert.All(effect.Owner.GetAllBelow<Particles>(withInactive: true), static spray => Assert.Equal(0, spray.Count)));
        App.Wait(1);
    }
}
