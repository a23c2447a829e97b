namespace Velkor.Backend.Accounts;

/// <summary>
/// People who were here before, so that whoever runs this server alone finds somebody to follow. Nobody can sign in as one of them.
/// </summary>
internal static class Collectors
{
    /// <summary>Adds them, with a profile in each edition of that time.</summary>
    public const string Script =
        """
        INSERT INTO accounts_users (id, auth_type, user_name, name_key, verified, age_verified)
        SELECT format('c0113c70-0000-4000-8000-0000%08x', key), 'qurel', value, upper(value), 1, 1 FROM json_each('[
            "AmberBinder", "AnselmFoil", "BastianMint", "BettinaPacks", "CedricRookies", "ClaraVault", "CorvinBinder", "DagmarFoil",
            "DariaMint", "EdmarPacks", "ElinaRookies", "FabianVault", "FelixBinder", "FloraFoil", "GregorMint", "GretaPacks",
            "HannesRookies", "HeddaVault", "IngridBinder", "JasperFoil", "JolandaMint", "KasparPacks", "KatrinRookies",
            "LeanderVault", "LinneaBinder", "MagnusFoil", "MarleneMint", "MattisPacks", "MirellaRookies", "NadineVault",
            "OskarBinder", "PalomaFoil", "PatrickMint", "QuentinPacks", "RamonaRookies", "RolandVault", "SabineBinder", "SimoneFoil",
            "TamaraMint", "TildaPacks", "UlrikeRookies", "ValentinVault", "VerenaBinder", "WandaFoil", "WendelMint", "XaverPacks",
            "YolandaRookies", "YvonneVault", "ZachariasBinder", "ZeldaFoil", "AmberMint", "AnselmPacks", "BastianRookies",
            "BettinaVault", "CedricBinder", "ClaraFoil", "CorvinMint", "DagmarPacks", "DariaRookies", "EdmarVault", "ElinaBinder",
            "FabianFoil", "FelixMint", "FloraPacks", "GregorRookies", "GretaVault", "HannesBinder", "HeddaFoil", "IngridMint",
            "JasperPacks", "JolandaRookies", "KasparVault", "KatrinBinder", "LeanderFoil", "LinneaMint", "MagnusPacks",
            "MarleneRookies", "MattisVault", "MirellaBinder", "NadineFoil", "OskarMint", "PalomaPacks", "PatrickRookies",
            "QuentinVault", "RamonaBinder", "RolandFoil", "SabineMint", "SimonePacks", "TamaraRookies", "TildaVault", "UlrikeBinder",
            "ValentinFoil", "VerenaMint", "WandaPacks", "WendelRookies", "XaverVault", "YolandaBinder", "YvonneFoil", "ZachariasMint",
            "ZeldaPacks"
        ]');
        INSERT INTO accounts_profiles (id, user_id, app, created_at, coins, gems, xp, active_at)
        SELECT format('c0113c70-0000-4000-8000-%04x%08x', apps.key + 1, number), people.id, apps.value, joined, 5000, 50, number * 7919 % 40000, joined
        FROM (
            SELECT id, number, 1677657600000 + number * 622800000 AS joined
            FROM (SELECT id, row_number() OVER (ORDER BY id) - 1 AS number FROM accounts_users WHERE id LIKE 'c0113c70-0000-4000-8000-0000%')) people
        CROSS JOIN json_each('["pellan", "zorbick", "drumal", "frostel", "mivoro", "quonel", "sarvik", "tolmar", "zenquo", "halvue", "brimet"]') apps
        ORDER BY number, apps.key;
        """;
}
