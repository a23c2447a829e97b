using Velkor.Backend.Core;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Accounts;

/// <summary>People: how they sign in, their profile in each edition, whom they follow or ignore, and what they prefer.</summary>
internal sealed class AccountsBackend(Sessions sessions, ProviderProof proof, RandomSource random, string linkHost) : IFeature
{
    public string Name => "accounts";

    public IReadOnlyList<string> Migrations { get; } =
    [
        """
        CREATE TABLE accounts_users (
            id TEXT PRIMARY KEY,
            auth_type TEXT NOT NULL,
            identity TEXT,                      -- the provider's id of the person, where one vouches for them
            user_name TEXT,
            name_key TEXT UNIQUE,               -- the name as it is compared
            email TEXT,
            email_key TEXT UNIQUE,
            email_on INTEGER NOT NULL DEFAULT 1,
            sound_on INTEGER NOT NULL DEFAULT 1,
            verified INTEGER NOT NULL DEFAULT 0,
            password TEXT,
            age_verified INTEGER NOT NULL DEFAULT 0,
            consent INTEGER NOT NULL DEFAULT 0,
            language TEXT,
            UNIQUE (auth_type, identity));
        CREATE TABLE accounts_profiles (
            id TEXT PRIMARY KEY,
            user_id TEXT NOT NULL REFERENCES accounts_users,
            app TEXT NOT NULL,
            created_at INTEGER NOT NULL,
            coins INTEGER NOT NULL,
            gems INTEGER NOT NULL,
            xp INTEGER NOT NULL DEFAULT 0,
            email_opt_in INTEGER,
            status_preference TEXT NOT NULL DEFAULT 'normal',
            active_at INTEGER NOT NULL,
            data_tracking INTEGER,
            personalized_ads INTEGER,
            privacy_version TEXT,
            UNIQUE (user_id, app));
        CREATE TABLE accounts_sessions (
            token BLOB PRIMARY KEY,             -- only hashes: whoever reads this file can't sign in with it
            profile_id TEXT NOT NULL REFERENCES accounts_profiles,
            issued_at INTEGER NOT NULL,
            exchanged_at INTEGER,
            successor BLOB) WITHOUT ROWID;
        CREATE INDEX accounts_sessions_profile ON accounts_sessions (profile_id);
        CREATE TABLE accounts_relations (
            profile_id TEXT NOT NULL REFERENCES accounts_profiles,
            kind TEXT NOT NULL,
            target_id TEXT NOT NULL REFERENCES accounts_profiles,
            since INTEGER NOT NULL,
            PRIMARY KEY (profile_id, kind, target_id)) WITHOUT ROWID;
        CREATE INDEX accounts_relations_target ON accounts_relations (target_id, kind);
        CREATE TABLE accounts_verifications (
            code BLOB PRIMARY KEY,
            user_id TEXT NOT NULL REFERENCES accounts_users,
            email TEXT NOT NULL) WITHOUT ROWID;
        """,
        Collectors.Script,
        """
        CREATE INDEX accounts_verifications_user ON accounts_verifications (user_id);
        CREATE INDEX accounts_profiles_app ON accounts_profiles (app);
        """,
        """
        ALTER TABLE accounts_profiles ADD COLUMN tickets INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE accounts_profiles ADD COLUMN card_count INTEGER NOT NULL DEFAULT 0;
        ALTER TABLE accounts_profiles ADD COLUMN card_score REAL NOT NULL DEFAULT 0;
        ALTER TABLE accounts_profiles ADD COLUMN tags TEXT NOT NULL DEFAULT ''; -- with blanks between
        """,
        ReportRoutes.Script,
        Pace.Script,
    ];

    public void AddRoutes(RouteTable routes)
    {
        var registry = new Registry(random);
        var verification = new Verification(random, linkHost);
        new SignInRoutes(sessions, registry, proof).AddTo(routes);
        new RegisterRoutes(sessions, registry, proof, verification, random).AddTo(routes);
        ProfileRoutes.AddTo(routes);
        PreferenceRoutes.AddTo(routes);
        SocialRoutes.AddTo(routes);
        MuteRoutes.AddTo(routes);
        ReportRoutes.AddTo(routes);
        verification.AddTo(routes);
        new OlderRoutes(verification).AddTo(routes);
    }
}
