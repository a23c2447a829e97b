using Velkor.Engine;
using Velkor.UI;

namespace Velkor.App.Tests;

public sealed class ThemeTests
{
    [Theory]
    [InlineData("Pellan")]
    [InlineData("Zenquo")]
    [InlineData("Default")]
    public void Words_and_lines_stand_out_in_every_edition_and_on_every_material(string edition)
    {
        var own = Theme.For(edition);
        var faults = new List<string>();
        foreach (var (material, theme) in new[] { ("", own), ("Paper", own.On("Paper")), ("Gold", own.On("Gold")) })
        {
            foreach (var (name, ground) in new[] { (nameof(Theme.Background), theme.Background), (nameof(Theme.Surface), theme.Surface), (nameof(Theme.Raised), theme.Raised) })
            {
                foreach (var word in new[] { theme.Text, theme.QuietText, theme.Good, theme.Warning, theme.Bad }) Check(word, ground, 4.5f, name);
                foreach (var line in new[] { theme.Line, theme.AccentLine }) Check(line, ground, 3, name);
                Check(Color.Lerp(ground, theme.QuietText, Kit.OffAlpha), ground, 4.5f, "switched off on " + name);
                // what is pressed is told from its ground by itself or by its rim
                Check(theme.Rim.A > 0 ? theme.Rim : theme.Accent, ground, 3, name);
            }
            Check(theme.OnAccent, theme.Accent, 4.5f, nameof(Theme.Accent));
            Check(theme.OnBad, theme.Bad, 4.5f, nameof(Theme.Bad));

            void Check(Color color, Color ground, float least, string where)
            {
                if (color.ContrastWith(ground) < least) faults.Add($"#{color.ToHex()} has only {color.ContrastWith(ground):0.0}:1 on {material} {where} #{ground.ToHex()}");
            }
        }
        Assert.Empty(faults);
    }
}
