using Velkor.Desktop;

namespace Velkor.App.Tests.Desktop;

public sealed class CommandLineTests
{
    [Fact]
    public void Options_are_read_in_both_forms()
    {
        var line = CommandLine.Read(["--scene", "Widgets", "--data=cards", "--edition", "zenquo", "--backend=https://example.org:8443", "--serve", "0"]);
        Assert.Equal("Widgets", line.Scene);
        Assert.Equal(Path.GetFullPath("cards"), line.DataFolder);
        Assert.Equal(GameConfig.BundleName.Zenquo, line.Edition);
        Assert.Equal(8443, line.Backend!.Port);
        Assert.Equal(0, line.ServedPort);
        Assert.True(Path.IsPathFullyQualified(CommandLine.Read([]).DataFolder));
    }

    [Fact]
    public void Each_edition_keeps_its_files_to_itself()
    {
        var (pellan, frostel) = (CommandLine.Read(["--edition", "Pellan"]), CommandLine.Read(["--edition", "Frostel"]));
        Assert.Equal(pellan.DataFolder, frostel.DataFolder);
        Assert.Equal((pellan.DataFolder, Path.Combine(pellan.DataFolder, "frostel")), (pellan.AppFolder, frostel.AppFolder));
    }

    [Theory]
    [InlineData("--sceen", "Widgets")]
    [InlineData("Widgets")]
    [InlineData("--scene")]
    [InlineData("--data", "")]
    [InlineData("--edition", "0")]
    [InlineData("--edition", "unknown")]
    [InlineData("--backend", "http://example.org")]
    [InlineData("--serve", "-1")]
    [InlineData("--serve", "65536")]
    [InlineData("--help=yes")]
    public void What_cannot_be_followed_is_refused_in_one_sentence(params string[] words)
    {
        var refused = Assert.Throws<CommandLineException>(() => CommandLine.Read(words));
        Assert.DoesNotContain('\n', refused.Message);
    }
}
