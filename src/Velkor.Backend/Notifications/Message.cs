using System.Globalization;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Notifications;

/// <summary>Tells somebody's devices a piece of news after the running change, in the language that they have chosen.</summary>
internal static class Message
{
    static readonly IReadOnlyDictionary<(NotificationKind, string Language), (string Title, string Text)> words = new Dictionary<(NotificationKind, string), (string, string)>
    {
        [(NotificationKind.TradeReceived, Languages.English)] = ("{0} offers you a trade", "Have a look at what you would get."),
        [(NotificationKind.TradeReceived, Languages.German)] = ("{0} möchte mit dir tauschen", "Sieh dir an, was du dafür bekommst."),
        [(NotificationKind.TradeAccepted, Languages.English)] = ("{0} accepts your trade", "The cards are in your binder."),
        [(NotificationKind.TradeAccepted, Languages.German)] = ("{0} nimmt deinen Tausch an", "Die Karten sind in deiner Sammlung."),
        [(NotificationKind.TradeDeclined, Languages.English)] = ("{0} declines your trade", "Perhaps another offer fits better."),
        [(NotificationKind.TradeDeclined, Languages.German)] = ("{0} lehnt deinen Tausch ab", "Vielleicht passt ein anderes Angebot besser."),
        [(NotificationKind.FollowReceived, Languages.English)] = ("{0} follows you", "Whoever follows you sees what you collect."),
        [(NotificationKind.FollowReceived, Languages.German)] = ("{0} folgt dir", "Wer dir folgt, sieht, was du sammelst."),
        [(NotificationKind.FeedCommentReplied, Languages.English)] = ("{0} answers you", "Read what they say."),
        [(NotificationKind.FeedCommentReplied, Languages.German)] = ("{0} antwortet dir", "Lies, was es Neues gibt."),
        [(NotificationKind.SetAwardGranted, Languages.English)] = ("You have completed {0}", "An award waits for you."),
        [(NotificationKind.SetAwardGranted, Languages.German)] = ("{0} ist vollständig", "Eine Prämie wartet auf dich."),
        [(NotificationKind.MailReceived, Languages.English)] = ("You have mail", "{0}"),
        [(NotificationKind.MailReceived, Languages.German)] = ("Du hast Post", "{0}"),
        [(NotificationKind.SocialPostLiked, Languages.English)] = ("{0} likes your post", "Show what else you have."),
        [(NotificationKind.SocialPostLiked, Languages.German)] = ("{0} mag deinen Beitrag", "Zeig, was du noch hast."),
        [(NotificationKind.ContestFinished, Languages.English)] = ("{0} is over", "See how your lineup did."),
        [(NotificationKind.ContestFinished, Languages.German)] = ("{0} ist vorbei", "Sieh nach, wie es gelaufen ist."),
    };

    /// <summary>Nothing is sent to people who do not want this kind of news, or who have no device.</summary>
    /// <param name="link">Where a press on the message leads.</param>
    /// <param name="about">Who did it, or the name of what it is about.</param>
    public static void Send(Store store, string profile, NotificationKind kind, string link, string about) => Send(store, profile, kind, link, _ => about);

    /// <param name="name">The name of what it is about, in a language.</param>
    /// <inheritdoc cref="Send(Store, string, NotificationKind, string, string)"/>
    public static void Send(Store store, string profile, NotificationKind kind, string link, Func<string, string> name)
    {
        var language = store.First(
            """
            SELECT coalesce(users.language, '') FROM accounts_profiles AS profiles JOIN accounts_users AS users ON users.id = profiles.user_id
            WHERE profiles.id = ?1 AND EXISTS (SELECT 1 FROM news_devices WHERE profile_id = ?1)
                AND NOT EXISTS (SELECT 1 FROM news_muted WHERE profile_id = ?1 AND kind = ?2)
            """, static row => row.Text(0), profile, kind.ToString());
        if (language is null) return;
        var (title, text) = words[(kind, Languages.Known(language))];
        var about = name(Languages.Known(language));
        store.Tell(profile, new
        {
            PushMessage = new
            {
                Title = string.Format(CultureInfo.InvariantCulture, title, about),
                Body = string.Format(CultureInfo.InvariantCulture, text, about),
                Data = new { Deeplink = link },
            },
        });
    }
}
