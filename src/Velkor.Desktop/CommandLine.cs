using System.Globalization;
using System.Text;

namespace Velkor.Desktop;

/// <summary>The command line cannot be followed. The message is one sentence for the person who wrote it.</summary>
sealed class CommandLineException(string message) : Exception(message);

/// <summary>What the app was asked for when it was started.</summary>
sealed record CommandLine
{
    const GameConfig.BundleName UsualEdition = GameConfig.BundleName.Pellan;

    public string Scene { get; private init; } = SceneNames.Boot;
    public string DataFolder { get; private init; } = "";

    /// <summary>What the app keeps of its person. Each edition has people of its own; the server serves them all.</summary>
    public string AppFolder => Edition == UsualEdition ? DataFolder : Path.Combine(DataFolder, Edition.ToString().ToLowerInvariant());

    public GameConfig.BundleName Edition { get; private init; } = UsualEdition;

    /// <summary>The server to use; none for the one that the app brings along.</summary>
    public Uri? Backend { get; private init; }

    /// <summary>Where to serve other apps from, without a window of our own.</summary>
    public int? ServedPort { get; private init; }

    /// <summary>What to open: in the app that runs already, or else after the start.</summary>
    public string? Address { get; private init; }

    /// <summary>Where to write what is on the screen, for programs that watch the app.</summary>
    public string? ReportFile { get; private init; }
    public bool AsksForHelp { get; private init; }

    sealed record Option(string Name, string Value, string Help, Func<CommandLine, string, CommandLine> Take);

    static readonly Option[] options =
    [
        new("--scene", "NAME", "opens one scene alone", (line, value) => line with { Scene = value }),
        new("--data", "DIR", "keeps all files in this folder", (line, value) => line with { DataFolder = Path.GetFullPath(value) }),
        new("--edition", "NAME", $"chooses the edition: {string.Join(", ", Editions)}", (line, value) => line with { Edition = ReadEdition(value) }),
        new("--backend", "URL", "uses this server instead of the local one", (line, value) => line with { Backend = ReadAddress(value) }),
        new("--serve", "PORT", "runs the local server alone, without a window", (line, value) => line with { ServedPort = ReadPort(value) }),
        new("--report", "FILE", "writes down which controls are on the screen", (line, value) => line with { ReportFile = Path.GetFullPath(value) }),
        new("--help", "", "shows this list", (line, _) => line with { AsksForHelp = true }),
    ];

    /// <summary>Reads "--name value" and "--name=value", and an address among them.</summary>
    public static CommandLine Read(IReadOnlyList<string> words)
    {
        var line = new CommandLine();
        for (var i = 0; i < words.Count; i++)
        {
            if (AddressDoor.IsAddress(words[i]))
            {
                line = line with { Address = words[i] };
                continue;
            }
            var parts = words[i].Split('=', 2);
            var option = Array.Find(options, option => option.Name == parts[0])
                ?? throw new CommandLineException($"There is no option '{parts[0]}'; --help lists those there are.");
            var value = "";
            if (option.Value != "") value = parts.Length == 2 ? parts[1] : i + 1 < words.Count ? words[++i] : "";
            else if (parts.Length == 2) throw new CommandLineException($"{option.Name} takes no value.");
            if (option.Value != "" && value == "") throw new CommandLineException($"{option.Name} needs a value: {option.Name} {option.Value}.");
            line = option.Take(line, value);
        }
        return line.DataFolder == "" ? line with { DataFolder = UsualDataFolder() } : line;
    }

    public static string Help
    {
        get
        {
            var text = new StringBuilder("Usage: velkor [options] [address]").AppendLine().AppendLine();
            foreach (var option in options) text.AppendLine(CultureInfo.InvariantCulture, $"  {option.Name + " " + option.Value,-18}{option.Help}");
            text.AppendLine().AppendLine("An address, such as velkor://missions, opens that place: in the app that runs already, if there is one.");
            return text.ToString();
        }
    }

    static IEnumerable<string> Editions => Enum.GetValues<GameConfig.BundleName>().Where(edition => edition >= 0).Select(edition => edition.ToString());

    static GameConfig.BundleName ReadEdition(string value) =>
        Editions.FirstOrDefault(name => name.Equals(value, StringComparison.OrdinalIgnoreCase)) is { } known
            ? Enum.Parse<GameConfig.BundleName>(known)
            : throw new CommandLineException($"There is no edition '{value}', only {string.Join(", ", Editions)}.");

    static Uri ReadAddress(string value) => Uri.TryCreate(value, UriKind.Absolute, out var address) && address.Scheme == Uri.UriSchemeHttps
        ? address
        : throw new CommandLineException($"'{value}' is no address of a server; it begins with https://.");

    static int ReadPort(string value) => ushort.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var port)
        ? port
        : throw new CommandLineException($"'{value}' is no port, which is a number from 0 to {ushort.MaxValue}.");

    // The place that each system has for the data of its apps; on Linux XDG_DATA_HOME moves it.
    static string UsualDataFolder()
    {
        var parent = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        if (parent == "") throw new CommandLineException("There is no home folder to keep files in; name one with --data DIR.");
        return Path.Combine(parent, OperatingSystem.IsLinux() ? "velkor" : "Velkor");
    }
}
