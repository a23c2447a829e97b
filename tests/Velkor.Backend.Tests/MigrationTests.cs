using System.Security.Cryptography;
using System.Text;

namespace Velkor.Backend.Tests;

public sealed class MigrationTests : BackendTest
{
    /// <summary>Feature, number and hash of each script that people's folders have been through.</summary>
    static readonly string[] released =
    [
        "core 1 585dfad6e340",
        "core 2 7732255d85a6",
        "core 3 77c12a3bb69d",
        "core 4 237b5e3b6f84",
        "accounts 1 d8882e0f8e79",
        "accounts 2 9605058169b1",
        "accounts 3 e03b9f9b7cf5",
        "accounts 4 297a8d63e23b",
        "accounts 5 845a2e2fdf6e",
        "accounts 6 bfd44d3d4a9a",
        "configuration 1 ed4d6a998a42",
        "economy 1 576b5f202f79",
        "economy 2 8b94efa512a7",
        "economy 3 8ecf9ed5aef1",
        "collection 1 8e44bd96bccf",
        "awards 1 52a80f8ea7cd",
        "packs 1 709a8fc9f5a2",
        "packs 2 b3c1b11aac95",
        "trophies 1 f914dbe4fa08",
        "collectors 1 47c93d450c24",
        "collectors 2 df53c30074c8",
        "collectors 3 0105924dca9c",
        "news 1 26631067f9bb",
        "adverts 1 621408858ac8",
        "shop 1 33e0fd1c5ad3",
        "shop 2 6da39e170309",
        "shop 3 35411265df42",
        "shop 4 190372675db8",
        "quests 1 5d3745ba90c0",
        "quests 2 cf90a203a622",
        "seasons 1 8a019304d1b1",
        "trading 1 3816d5f33bc2",
        "trading 2 0aec21a48511",
        "contests 1 bb897ca0693f",
        "contests 2 f8f58f607281",
        "customization 1 0c24f6ea5e3e",
        "gifts 1 a63410a3cc2f",
        "crafting 1 93196336b754",
        "letters 1 cf4bf0c09338",
        "articles 1 a0bee67d48e4",
        "arcade 1 8a88a56713b7",
        "campaigns 1 dc655ba3869c",
        "feeds 1 67c94c5fab37",
        "feeds 2 4daacfe0419a",
        "feeds 3 c4f2c08fd8ae",
        "showcases 1 9a752ea3edf4",
        "timeline 1 4a7f7a266129",
        "guides 1 ef2f1091eb8c",
    ];

    [Fact]
    public void A_released_script_never_changes()
    {
        var scripts = Backend.Features.SelectMany(feature => feature.Migrations.Select((script, index) => $"{feature.Name} {index + 1} {HashOf(script)}")).ToList();

        Assert.True(scripts.ToHashSet().SetEquals(released), $"""
            Scripts of the database have changed. People's folders have been through the old ones and will never see the change: put it into a new script at the end.
            Only what has never left your machine may change. Its line belongs into the list of this test.
            Changed or gone: {string.Join(", ", released.Except(scripts))}
            New: {string.Join(", ", scripts.Except(released))}
            """);
    }

    static string HashOf(string script) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(script.ReplaceLineEndings("\n"))))[..12];
}
