using Velkor.DisplayableItems;

namespace Velkor.Collectibles;

public sealed partial class CollectibleModel
{
    public IReadOnlySet<LayerTemplateType> LayerTemplateTypes => LayerEffectTemplateTypes;

    /// <summary>What is special about the card: an award, a moving face, effects to play with.</summary>
    public HashSet<LayerTemplateType> LayerEffectTemplateTypes
    {
        get
        {
            var types = new HashSet<LayerTemplateType>();
            if (IsAward) types.Add(LayerTemplateType.Award);
            if (FrontTemplateType is not LayerTemplateType.None and var front) types.Add(front);
            foreach (var effect in Dto.Options?.VfxChannels?.SelectMany(static channel => channel.VfxData ?? []) ?? [])
                if (VfxManager.Instance.TryGetDefinition(effect.Id, out var definition) && definition.Template == "touchpaint")
                    types.Add(LayerTemplateType.Paint);
            return types;
        }
    }

    /// <summary>Some front templates are special, a few of them only with a film or with certain borders.</summary>
    public LayerTemplateType FrontTemplateType => PrimaryTemplateId switch
    {
        "36" => LayerTemplateType.Motion,
        "53" when Video != "" => LayerTemplateType.Motion,
        "56" when BorderKey is "purple" or "orange" or "diamond" or "magma" or "water" => LayerTemplateType.Motion,
        "57" when BorderKey is "006" or "007" or "009" or "010" or "016" or "017" or "018" => LayerTemplateType.Motion,
        "2022" when BorderKey is "14" or "15" or "16" or "17" or "18" or "19" or "20" or "21" => LayerTemplateType.Motion,
        "5" => LayerTemplateType.Parallax,
        "35" or "54" => LayerTemplateType.Tilt,
        "202" or "203" or "204" or "205" => LayerTemplateType.Video,
        _ => LayerTemplateType.None,
    };

    public static IComparer<CollectibleModel> ComparerByParallelAwardsFirst => Comparer<CollectibleModel>.Create(CompareByParallelAwardsFirst);

    /// <summary>
    /// Awards first, then by version, then the rarer ones, then by name. Cards without a count are skipped in the third step, so this is no
    /// strict order of a whole list: sort with a method that bears it, such as OrderBy.
    /// </summary>
    public static int CompareByParallelAwardsFirst(CollectibleModel a, CollectibleModel b)
    {
        if (a.IsAward != b.IsAward) return a.IsAward ? -1 : 1;
        if (a.Parallel is { } version && version.CompareTo(b.Parallel) is not 0 and var byVersion) return byVersion;
        if (a.PrintedCount > 0 && b.PrintedCount > 0 && a.PrintedCount != b.PrintedCount) return a.PrintedCount.CompareTo(b.PrintedCount);
        if (a.ActiveCount > 0 && b.ActiveCount > 0 && a.ActiveCount != b.ActiveCount) return a.ActiveCount.CompareTo(b.ActiveCount);
        return a.FullName == b.FullName ? string.CompareOrdinal(a.Id, b.Id) : string.CompareOrdinal(a.FullName, b.FullName);
    }
}
