using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velkor.Notifications;

/// <summary>News that wait for the person in a list, and how they are asked for and kept.</summary>
public static class BulletinModel
{
    /// <summary>The file in which the last list is kept.</summary>
    public const string BULLETIN_DATA_FILE_URL = "bulletins.data";

    /// <summary>The kinds of news, by the picture that stands for each.</summary>
    public static class ImageKind
    {
        public const string Message = "bulletin-message", Coins = "bulletin-coins", Pack = "bulletin-pack", Cards = "bulletin-cards",
            CoinBonus = "bulletin-coin-bonus", Suspension = "bulletin-suspension", Invite = "bulletin-invite";
    }

    /// <summary>Two with one id are the same news.</summary>
    public sealed class Bulletin : IEquatable<Bulletin>
    {
        [JsonPropertyName("id")] public string Id { get; set; } = "";
        [JsonPropertyName("title")] public string? Title { get; set; }
        [JsonPropertyName("body")] public string? Body { get; set; }
        [JsonPropertyName("kind")] public string? Kind { get; set; }
        [JsonPropertyName("image")] public string? Image { get; set; }
        [JsonPropertyName("link")] public string? Link { get; set; }
        [JsonPropertyName("btn")] public string? ButtonText { get; set; }
        [JsonPropertyName("gift")] public bool HasGift { get; set; }
        [JsonPropertyName("gift_id")] public string? GiftId { get; set; }
        [JsonPropertyName("pack_id")] public string? PackId { get; set; }
        [JsonPropertyName("pack_img")] public string? PackImage { get; set; }
        [JsonPropertyName("reward_player_ids")] public bool RewardsPlayers { get; set; }
        [JsonPropertyName("mod")] public JsonElement? Module { get; set; }
        [JsonPropertyName("bulletins_inserted")] public int InsertedCount { get; set; }
        [JsonPropertyName("ts")] public long Timestamp { get; set; }
        [JsonPropertyName("publish_at")] public int PublishedAt { get; set; }
        [JsonPropertyName("exp")] public long ExpiresAt { get; set; }
        [JsonPropertyName("viewed")] public bool IsViewed { get; set; }
        [JsonPropertyName("o")] public bool IsOpened { get; set; }
        [JsonPropertyName("o_time")] public int OpenedAt { get; set; }

        public bool Equals(Bulletin? other) => other is not null && Id == other.Id;
        public override bool Equals(object? other) => Equals(other as Bulletin);
        public override int GetHashCode() => Id.GetHashCode(StringComparison.Ordinal);
    }

    /// <summary>The newest first.</summary>
    public sealed class PublishedComparer : IComparer<Bulletin>
    {
        public int Compare(Bulletin? x, Bulletin? y) => (y?.PublishedAt ?? 0).CompareTo(x?.PublishedAt ?? 0);
    }
}

/// <summary>Somebody wants news off their list.</summary>
public sealed record DeleteNotificationEvent(string NotificationId) : IEvent;
