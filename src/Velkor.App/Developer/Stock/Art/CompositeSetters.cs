namespace Velkor.Collectibles;

/// <summary>Several setters that are applied one after the other, as one.</summary>
public sealed class ShaderGroupSetter(params IReadOnlyList<BaseShaderSetter> setters) : BaseShaderSetter
{
    public override bool FollowsGyro => setters.Any(static setter => setter.FollowsGyro);

    public override async Task<(bool Success, string? Error)> Apply(IReadOnlyList<ShaderMaterial> materials, CollectibleVfxData groupData, CancellationToken token)
    {
        var errors = new List<string?>();
        foreach (var setter in setters)
        {
            var (isApplied, error) = await setter.Apply(materials, groupData, token);
            if (token.IsCancellationRequested) return (false, "Cancelled");
            // the others may well work
            if (!isApplied) errors.Add(error);
        }
        return errors.Count == 0 ? (true, null) : (false, string.Join(", ", errors));
    }

    public override void SetterUpdate(IReadOnlyList<ShaderMaterial> materials, GyroscopeData gyroData)
    {
        foreach (var setter in setters) setter.SetterUpdate(materials, gyroData);
    }

    public override void Cleanup()
    {
        foreach (var setter in setters) setter.Cleanup();
    }
}

/// <summary>Applies the one setter that a card's data chooses, or none.</summary>
public abstract class ShaderSelectSetter : BaseShaderSetter
{
    BaseShaderSetter? selected;

    protected abstract BaseShaderSetter? SelectSetter(VfxDataModel data);

    public override bool FollowsGyro => selected?.FollowsGyro == true;

    public override Task<(bool Success, string? Error)> Apply(IReadOnlyList<ShaderMaterial> materials, CollectibleVfxData groupData, CancellationToken token)
    {
        selected = SelectSetter(groupData.VfxDataModel);
        return selected?.Apply(materials, groupData, token) ?? Done;
    }

    public override void SetterUpdate(IReadOnlyList<ShaderMaterial> materials, GyroscopeData gyroData) => selected?.SetterUpdate(materials, gyroData);

    public override void Cleanup()
    {
        selected?.Cleanup();
        selected = null;
    }
}

/// <summary>Chooses by the word of an option.</summary>
public sealed class ShaderStringSelectionSetter(string attributeKey) : ShaderSelectSetter
{
    public required IReadOnlyDictionary<string, BaseShaderSetter> SetterList { get; init; }
    public BaseShaderSetter? DefaultSetter { get; init; }

    protected override BaseShaderSetter? SelectSetter(VfxDataModel data) =>
        data.TryGetAttributeValue<string>(attributeKey, out var word) && SetterList.TryGetValue(word ?? "", out var meant) ? meant : DefaultSetter;
}

/// <summary>Chooses by whether an option is there, is true, or is a certain word.</summary>
public sealed class ShaderPassFailSetter(string attributeKey, Func<object?, bool> condition) : ShaderSelectSetter
{
    public BaseShaderSetter? SuccessSetter { get; init; }
    public BaseShaderSetter? FailSetter { get; init; }

    protected override BaseShaderSetter? SelectSetter(VfxDataModel data) =>
        data.TryGetAttributeValue<object>(attributeKey, out var value) && condition(value) ? SuccessSetter : FailSetter;
}
