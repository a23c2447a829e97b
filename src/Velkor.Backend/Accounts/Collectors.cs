using System.Globalization;
using System.Text;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Accounts;

/// <summary>
/// People who were here before, so that whoever runs this server alone finds somebody to follow. Nobody can sign in as one of them.
/// </summary>
internal static class Collectors
{
    const string FirstNames =
        "Amber Anselm Bastian Bettina Cedric Clara Corvin Dagmar Daria Edmar Elina Fabian Felix Flora Gregor Greta Hannes Hedda Ingrid Jasper " +
        "Jolanda Kaspar Katrin Leander Linnea Magnus Marlene Mattis Mirella Nadine Oskar Paloma Patrick Quentin Ramona Roland Sabine Simone " +
        "Tamara Tilda Ulrike Valentin Verena Wanda Wendel Xaver Yolanda Yvonne Zacharias Zelda";

    static readonly string[] Hobbies = ["Binder", "Foil", "Mint", "Packs", "Rookies", "Vault"];

    /// <summary>The script that adds them. It never changes: they have been followed since.</summary>
    public static string Script()
    {
        var script = new StringBuilder();
        var names = FirstNames.Split(' ');
        var apps = WorldCatalogue.Editions;
        for (var number = 0; number < names.Length * 2; number++)
        {
            var name = names[number % names.Length] + Hobbies[number * 7 % Hobbies.Length];
            var joined = new DateTimeOffset(2023, 3, 1, 8, 0, 0, TimeSpan.Zero).AddHours(number * 173).ToUnixTimeMilliseconds();
            script.Append(CultureInfo.InvariantCulture, $"""
                INSERT INTO accounts_users (id, auth_type, user_name, name_key, verified, age_verified)
                    VALUES ('{Id(0, number)}', 'qurel', '{name}', '{Names.KeyOf(name)}', 1, 1);

                """);
            for (var app = 0; app < apps.Count; app++)
                script.Append(CultureInfo.InvariantCulture, $"""
                    INSERT INTO accounts_profiles (id, user_id, app, created_at, coins, gems, xp, active_at)
                        VALUES ('{Id(app + 1, number)}', '{Id(0, number)}', '{apps[app]}', {joined}, 5000, 50, {number * 7919 % 40_000}, {joined});

                    """);
        }
        return script.ToString();
    }

    static string Id(int kind, int number) => $"c0113c70-0000-4000-8000-{kind:x4}{number:x8}";
}
