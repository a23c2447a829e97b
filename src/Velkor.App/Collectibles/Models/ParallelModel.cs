
namespace Velkor.Collectibles;

/// <summary>A version in which cards are printed. The better one comes first.</summary>
public sealed class ParallelModel(ParallelDTO dto, int sortIndex) : IEquatable<ParallelModel>, IComparable<ParallelModel>
{
    public const float NoOdds = -1;

    public string Id => dto.Id;
    public string? Name => dto.Name;
    public string? Abbreviation => dto.Abbreviation;
    public string? Tag => dto.Tag;
    public double CollectionValueBonus => dto.CollectionValueBonus;

    /// <summary>What a copy is worth beside others in a trade.</summary>
    public int TradeValue => dto.TradeValue;
    public bool PlayCelebrationFx => dto.PlayCelebrationFx;
    public int SortKey => dto.SortKey;
    public int SortIndex { get; set; } = sortIndex;

    /// <summary>How likely the pack whose odds are shown holds this version, from 0 to 1.</summary>
    public float SuppliedOdds { get; set; } = NoOdds;

    public string HexColor => HexColors.Of(dto.Color);
    public Color Color => HexColors.Read(HexColor);

    public bool Equals(ParallelModel? other) => other is not null && Id == other.Id;
    public override bool Equals(object? other) => other is ParallelModel model && Equals(model);
    public override int GetHashCode() => Id.GetHashCode(StringComparison.Ordinal);

    /// <summary>A known version comes before an unknown one.</summary>
    public int CompareTo(ParallelModel? other)
    {
        if (other is null) return -1;
        return SortIndex != other.SortIndex ? SortIndex.CompareTo(other.SortIndex) : other.CollectionValueBonus.CompareTo(CollectionValueBonus);
    }
}

/// <summary>A team, or whatever the edition has in its place.</summary>
public sealed class AffiliationModel(AffiliationDTO dto)
{
    public string Id => dto.Id;
    public string? Name => dto.Name;
    public string? Alias => dto.Alias;
    public string? Location => dto.Location;
    public string? LeagueId => dto.LeagueId;
    public string? Image => dto.Image;
    public bool ShowAffiliation => dto.ShowAffiliationInCDV;
    public string? ExternalKey => dto.ExternalKey;
    public LeagueDTO? League => CollectibleManager.Instance?.GetLeague(LeagueId);

    public string HexColor => HexColors.Of(dto.Color);
    public Color Color => HexColors.Read(HexColor);
}

static class HexColors
{
    public static string Of(int color) => "#" + color.ToString("x6", CultureUtility.Invariant);

    public static Color Read(string hex) => ColorUtil.TryParseHtmlString(hex, out var color) ? color : Color.Clear;
}
