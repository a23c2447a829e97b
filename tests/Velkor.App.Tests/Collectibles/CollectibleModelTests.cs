using Velkor.Collectibles;
using Velkor.DisplayableItems;
using Velkor.Redemption;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.App.Tests.Collectibles;

public sealed class CollectibleModelTests : AppRunTest
{
    const string Context = """
        {
          "binder_settings": { "binder_categories": { "YEAR": { "LABEL": "Year", "FILTER_KEY": "year", "SORT_KEY": "year" } } },
          "context": {
            "affiliations": [{ "id": "a1", "name": "Harbour", "alias": "Gulls", "color": 255, "league_id": "l1", "image": "gu ll", "external_key": "k" },
                             { "id": "a2", "name": "Hill", "league_id": "none", "external_key": "k" }],
            "designations": [{ "id": "d1", "name": "Pitcher", "abbr": "P", "primary_image": "p" }],
            "parallels": [{ "id": "p3" }, { "id": "p1", "color": 255 }],
            "leagues": [{ "id": "l1", "short_name": "HBR" }],
            "templates": [{ "id": "t57", "key": 57 }, { "id": "t53", "key": 53 }, { "id": "t36", "key": 36 }, { "id": "t1", "key": 1 }],
            "vfx_definitions": [{ "id": "v1", "template": "touchpaint", "vfx_color": { "primary": "#FF0000:1" }, "options": { "size": 5, "at": "1,2.5" } }]
          }
        }
        """;

    readonly CollectibleManager manager;

    public CollectibleModelTests()
    {
        GlobalEventDispatcher.Create().StartupAsync();
        manager = CollectibleManager.Create();
        Assert.True(manager.InitializeBinderSettings(JsonMapper.Read<BinderContextData>(Context)));
    }

    static CollectibleModel Card(string members) => new(JsonMapper.Read<UnopenableCollectibleDefinitionDTO>($$"""{ "id": "c1", {{members}} }""")!, "owner");

    [Theory]
    [InlineData("\"primary_name\": \"Ann\"", Property.Name_Initials, "A")]
    [InlineData("\"primary_name\": \"Ann\", \"secondary_name\": \"Bo\"", Property.Name_Full, "Ann Bo")]
    [InlineData("\"year\": 2026", Property.Name_Initials, "")]
    [InlineData("\"affiliation_id\": \"a1\"", Property.Team_Color, "#0000ff")]
    [InlineData("\"affiliation_id\": \"a2\"", Property.League_Image, null)]
    [InlineData("\"designation_id\": \"d1\"", Property.Designation_Abbreviation, "P")]
    [InlineData("\"designation_id\": \"\"", Property.Designation_ImagePrimary, null)]
    [InlineData("\"calculated_boost\": 1.25", Property.Scoring_Boost, 1.25f)]
    [InlineData("\"year\": 2026", Property.Scoring_Active, false)]
    [InlineData("\"year\": 2026", Property.Scoring_AveragePoints_Signed, "+0")]
    [InlineData("\"calculated_boost\": 1.5, \"scores\": { \"is_scoring\": true, \"points\": 4 }", Property.Scoring_SeasonPoints_Signed, "+6")]
    [InlineData("\"year\": 2026", Property.Heat_Boost, null)]
    public void Each_value_of_a_card_can_be_shown(string members, Property key, object? expected) =>
        Assert.Equal(expected, Card(members).GetPropertyFieldValue(key));

    [Theory]
    [InlineData("\"image\": \"12345\"", Property.Image_FrontSmall, "images/players/12345_head.jpg")]
    [InlineData("\"affiliation_id\": \"a1\"", Property.Team_ImageSmall_OverLight, "images/team/logo-color-lightbg-small-gu%20ll.png")]
    [InlineData("\"affiliation_id\": \"a1\"", Property.League_Image, "images/league/logo-color-HBR-2017.png")]
    [InlineData("\"designation_id\": \"d1\"", Property.Designation_ImagePrimary, "images/designations/primary/p.png")]
    public void Pictures_of_a_card_have_addresses(string members, Property key, string expected) =>
        Assert.EndsWith(expected, Assert.IsType<string>(Card(members).GetPropertyFieldValue(key)), StringComparison.Ordinal);

    [Theory]
    [InlineData("t57", "007", "", LayerTemplateType.Motion)]
    [InlineData("t57", "008", "")]
    [InlineData("t57", "", "")]
    [InlineData("t53", "", "")]
    [InlineData("t53", "", "film", LayerTemplateType.Motion)]
    [InlineData("t36", "whatever", "", LayerTemplateType.Motion)]
    [InlineData("t1", "", "")]
    [InlineData("gone", "", "")]
    public void What_is_special_follows_from_template_and_border(string template, string border, string video, params LayerTemplateType[] expected) =>
        Assert.Equal(expected, Card($$"""
            "primary_template_id": "{{template}}", "video": "{{video}}",
            "options": { "customizations": [{ "customization_name": "border_template_key", "customization_value": "{{border}}" }] }
            """).LayerTemplateTypes);

    [Fact]
    public void An_effect_reads_what_the_card_says_before_what_its_definition_says()
    {
        var card = Card("""
            "options": { "is_award": true, "vfx_channels": [{ "channel": 2, "vfx_data": [
                { "id": "v1", "mask": { "primary": "m1" }, "options": { "size": 2 } }, { "id": "v1" }] }] }
            """);
        Assert.Equal([LayerTemplateType.Award, LayerTemplateType.Paint], card.LayerTemplateTypes);
        Assert.True(card.Vfx!.TryGetChannel(2, out var channel));
        var (own, common) = (channel.VfxData[0], channel.VfxData[1]);
        Assert.Equal((2f, 5f), (own.TryGetAttributeValue("size", out float mine) ? mine : 0, common.TryGetAttributeValue("size", out float theirs) ? theirs : 0));
        Assert.True(common.TryGetAttributeArray("at", out float[]? place));
        Assert.Equal([1, 2.5f], place!);
        Assert.True(own.TryGetColor(VfxColorDataKey.Primary, out var color));
        Assert.Equal(2, color.R);
        Assert.True(own.TryGetMask(VfxImageDataKey.Primary, out var mask));
        Assert.EndsWith("vfx/mask/m1.jpg", mask.Url, StringComparison.Ordinal);
    }

    [Fact]
    public void A_context_that_cannot_be_used_leaves_the_last_one()
    {
        Assert.Equal("Harbour", manager.GetAffiliationByExternalKey("k")?.Name);
        Assert.False(manager.InitializeBinderSettings(new BinderContextData()));
        var twice = new BinderContextDTO { Parallels = [new() { Id = "new" }], Leagues = [new() { Id = "x" }, new() { Id = "x" }] };
        Assert.Throws<ArgumentException>(() => manager.InitializeBinderSettings(new BinderContextData { contextDto = twice, binderSettingsDto = new() }));
        Assert.Equal([0, 1], [manager.GetParallel("p3")!.SortIndex, manager.GetParallel("p1")!.SortIndex]);
        Assert.Null(manager.GetParallel("new"));
        Assert.Null(manager.GetUITemplate(""));
    }

    [Theory]
    [InlineData(1.5f, "1.5")]
    [InlineData(2, "2.0")]
    [InlineData(1.25f, "1.25")]
    public void A_boost_loses_one_zero(float boost, string expected) => Assert.Equal(expected, BaseCollectibleModel.FormatBoost(boost));

    [Fact]
    public void A_grant_is_read_as_the_backend_sends_it()
    {
        var granted = JsonMapper.Read<RedemptionResponseData>("""
            {
              "coins": 100, "customization_unlocks": { "avatar": [], "user_title1": ["t1"] }, "pack_instance_ids": { "i1": "d1" },
              "pack_definitions": { "d1": { "id": "d1", "card_count_type": "variable", "card_count_odds": [{ "count": 5, "odds": 0.5 }, { "count": 3 }] } },
              "collectible_instances": [{ "collectible_definition_id": "c1", "collectible_definition": { "id": "c1" } }],
              "trophy_instances": [{ "id": "x", "created_at": "2026-01-02T03:04:05Z", "trophy_definition": { "id": "y", "display_name": "Cup" } }]
            }
            """)!;
        Assert.True(granted.HasCustomizationUnlocks);
        Assert.False(granted.HasValidCustomization);
        Assert.Equal("3 to 5 cards", granted.PackDefinitions!["d1"].CardCountDisplay);
        Assert.Equal("c1", granted.CollectibleInstances![0].CollectibleDefinition!.Id);
        Assert.Equal("\nXp=0\nGems=0\nCoins=100\nTickets=0\nProfileTagsAdded=\nProfileTagsRemoved=\nPackInstanceIds=[i1,d1]\nPackDefinitions=d1,", $"{granted}");
    }
}
