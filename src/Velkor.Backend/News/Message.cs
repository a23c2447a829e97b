using System.Globalization;
using Velkor.Backend.Storage;

namespace Velkor.Backend.News;

/// <summary>Tells somebody's devices a piece of news after the running change, in the language that they have chosen.</summary>
internal static class Message
{
    const string OtherLanguage = "en";

    static readonly IReadOnlyDictionary<(NewsKind, string Language), (string Title, string Text)> words = new Dictionary<(NewsKind, string), (string, string)>
    {
        [(NewsKind.FollowReceived, "en")] = ("{0} follows you", "Whoever follows you sees what you collect."),
        [(NewsKind.FollowReceived, "de")] = ("{0} folgt dir", "Wer dir folgt, sieht, was du sammelst."),
    };

    /// <summary>Nothing is sent to people who do not want this kind of news, or who have no device.</summary>
    /// <param name="link">Where a press on the message leads.</param>
    /// <param name="details">What stands in the places of the text.</param>
    public static void Send(Store store, string profile, NewsKind kind, string link, params object[] details)
    {
        var language = store.First(
            """
            SELECT coalesce(users.language, '') FROM accounts_profiles AS profiles JOIN accounts_users AS users ON users.id = profiles.user_id
            WHERE profiles.id = ?1 AND EXISTS (SELECT 1 FROM news_devices WHERE profile_id = ?1)
                AND NOT EXISTS (SELECT 1 FROM news_muted WHERE profile_id = ?1 AND kind = ?2)
            """, static row => row.Text(0), profile, kind.ToString());
        if (language is null) return;
        var (title, text) = words.GetValueOrDefault((kind, language), words[(kind, OtherLanguage)]);
        store.Tell(profile, new
        {
            PushMessage = new
            {
                Title = string.Format(CultureInfo.InvariantCulture, title, details),
                Body = string.Format(CultureInfo.InvariantCulture, text, details),
                Data = new { Deeplink = link },
            },
        });
    }
}
