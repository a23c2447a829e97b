using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Velkor.Core.PropertyField;
using Velkor.DisplayableItems;

namespace Velkor.Packs;

/// <summary>A kind of pack: what it is called, how it looks, what is in it and how likely.</summary>
public sealed class PackDefinitionModel : IPlainItemModel, IPropertyFieldModel<PackDefinitionModel.Property>
{
    internal const string FIXED_CARD_COUNT = "fixed", VARIABLE_CARD_COUNT = "variable";

    public enum Property { Image_Normal, Image_Small, Image_Normal_Or_Opening, Image_Small_Or_Opening }

    /// <summary>Stands in where there is no pack yet.</summary>
    [field: SharedByAllRuns("nobody changes a definition once it was read")]
    public static PackDefinitionModel Empty { get; } = new();

    public string id { get; set; } = "";
    public string? Status { get; set; }
    public int? Level { get; set; }

    [JsonPropertyName("fan_tags_to_add")]
    public List<string>? ProfileTagsToAdd { get; set; }

    [JsonPropertyName("fan_tags_to_remove")]
    public List<string>? ProfileTagsToRemove { get; set; }

    [JsonPropertyName("xp_bonus")]
    public int ExperienceBonus { get; set; }

    [JsonPropertyName("english_name")]
    public string? Name { get; set; }

    [JsonPropertyName("english_title")]
    public string? Title { get; set; }

    [JsonPropertyName("english_text")]
    public string? Text { get; set; }

    [JsonPropertyName("english_headline_text")]
    public string? Headline { get; set; }

    [JsonPropertyName("img")]
    public string? Image { get; set; }

    [JsonPropertyName("pack_opening_img")]
    public string? PackOpeningImage { get; set; }
    public List<string>? Tags { get; set; }
    public int? Year { get; set; }
    public JsonElement? Category { get; set; }

    [JsonPropertyName("limited_edition_not_for_sale")]
    public bool LimitedEdition { get; set; }

    [JsonPropertyName("sort")]
    public int? SortOrder { get; set; }
    public List<string>? CardIds { get; set; }
    public string? CardCountType { get; set; }
    public int CardCount { get; set; }
    public List<PackCardOddsModel>? CardCountOdds { get; set; }

    [JsonPropertyName("card_distribution_type")]
    public string? DistributionType { get; set; }
    public List<OddsBucketModel>? OddsBuckets { get; set; }
    public List<ParallelBucketModel>? ParallelBuckets { get; set; }

    [JsonPropertyName("app")]
    public string? Application { get; set; }

    [JsonPropertyName("created_at")]
    public string? CreationDate { get; set; }

    [JsonPropertyName("modified_at")]
    public string? LastModificationDate { get; set; }

    [JsonPropertyName("available_at")]
    public string? AvailabilityDate { get; set; }

    [JsonPropertyName("expires_at")]
    public string? ExpirationDateString { get; set; }

    [JsonPropertyName("sold_out_at")]
    public string? SoldOutDate { get; set; }
    public bool ShowCount { get; set; }
    public int MaxPurchaseCount { get; set; }
    public int SoldCount { get; set; }

    /// <summary>The box in which the reveal shows the pack.</summary>
    public string? Container { get; set; }

    /// <summary>What the reveal makes the pack of.</summary>
    public string? Material { get; set; }

    /// <summary>"5 cards", or "3 to 5 cards".</summary>
    [JsonIgnore]
    public string CardCountDisplay
    {
        get
        {
            if (CardCountType == FIXED_CARD_COUNT) return I2Loc.GetPlural("Store/CARD_COUNT_PER_PACK", CardCount);
            if (CardCountOdds is not { Count: > 0 } odds) return "";
            var (least, most) = (odds.Min(static entry => entry.Count), odds.Max(static entry => entry.Count));
            return least == most ? I2Loc.GetPlural("Store/CARD_COUNT_PER_PACK", least) : I2Loc.Get("Store/CARD_RANGE_PER_PACK", $"{least}", $"{most}");
        }
    }

    [JsonIgnore]
    public bool DoesExpire => !string.IsNullOrEmpty(ExpirationDateString);

    /// <summary>In UTC; the first of all dates for a pack that does not expire, or whose date cannot be read.</summary>
    [JsonIgnore]
    public DateTime ExpirationDate => DateTime.TryParse(
        ExpirationDateString, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var date) ? date : default;

    /// <summary>An address, or a <see cref="PicturePart"/>.</summary>
    public object? GetPropertyFieldValue(Property key) => key switch
    {
        Property.Image_Normal => URLs.GetFullSizePackImageUrl(Image),
        Property.Image_Small => URLs.GetThumbnailPackImageUrl(Image),
        Property.Image_Normal_Or_Opening => URLs.GetFullSizePackImageUrl(Image) ?? OpeningImage,
        Property.Image_Small_Or_Opening => URLs.GetThumbnailPackImageUrl(Image) ?? OpeningImage,
        _ => null,
    };

    object? OpeningImage => ConfigManager.Get(ConfigSection.URLs, "UsePackOpeningImage", true) && URLs.GetOpeningCelebrationImageUrl(PackOpeningImage) is { } url
        ? new PicturePart(url, 0, 0.283f, 0.504f, 0.718f)
        : null;

    string ITemplatableModel.Id => id;
}

/// <summary>A part of a picture, in fractions of its size from its lower left corner.</summary>
public sealed record PicturePart(string Url, float X, float Y, float Width, float Height);

/// <summary>How likely it is that a pack holds a number of cards, from 0 to 1.</summary>
public sealed class PackCardOddsModel
{
    [JsonPropertyName("odds")]
    public float Percent { get; set; }
    public int Count { get; set; }
}

/// <summary>Cards of which a pack may hold some.</summary>
public sealed class OddsBucketModel
{
    public string? name { get; set; }
    public List<OddsCard>? cards { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float bucketEntryOdds { get; set; }
    public int cardsToChooseCount { get; set; }
}

public sealed class OddsCard
{
    [JsonPropertyName("card_id")]
    public string? id { get; set; }

    [JsonPropertyName("sold_out")]
    public bool soldOut { get; set; }
}

/// <summary>How likely a card of a pack is printed in a version.</summary>
public sealed class ParallelBucketModel
{
    public string? name { get; set; }

    [JsonPropertyName("parallel_id")]
    public string? parallelID { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float bucketEntryOdds { get; set; }
    public int cardsToChooseCount { get; set; }
}

/// <summary>A pack that somebody owns.</summary>
public sealed class PackInstanceModel
{
    public string Id { get; set; } = "";

    /// <summary>Its <see cref="PackDefinitionModel"/>.</summary>
    public string? PackId { get; set; }
    public string? OwnerId { get; set; }
    public string? OwnerType { get; set; }
    public bool Reserved { get; set; }
    public string? ReservedBy { get; set; }

    /// <summary>What was in it; empty while it is sealed.</summary>
    public List<string>? CardInstanceIds { get; set; }
    public List<HistoryModel>? History { get; set; }
}

public sealed class HistoryModel
{
    [JsonPropertyName("owner")]
    public string? OwnerId { get; set; }
    public string? Action { get; set; }
    public string? Timestamp { get; set; }
}
