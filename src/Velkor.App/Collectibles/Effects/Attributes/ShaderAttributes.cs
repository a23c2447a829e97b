namespace Velkor.Collectibles;

/// <summary>Lets setters write into a material of the effect, at first and, where they ask for it, whenever the app is tilted.</summary>
public sealed class VfxAttributeShaderControl(CollectibleVfx.MaterialOptions material, params IReadOnlyList<BaseShaderSetter> setters) : CollectibleVfxAttribute
{
    ShaderMaterial[] materials = [];
    bool isListening;

    public override async Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        materials = [groupData.Vfx.GetMaterial(material)];
        var result = await TaskUtility.WhenAll([.. setters.Select(setter => setter.Apply(materials, groupData, token))], token);
        if (!token.IsCancellationRequested && setters.Any(static setter => setter.FollowsGyro))
            isListening = GyroscopeManager.Instance?.Register(SetterGyroUpdate) == true;
        return result;
    }

    void SetterGyroUpdate(GyroscopeData data)
    {
        foreach (var setter in setters) setter.SetterUpdate(materials, data);
    }

    public override void Cleanup()
    {
        if (isListening) GyroscopeManager.Instance?.Deregister(SetterGyroUpdate);
        isListening = false;
        foreach (var setter in setters) setter.Cleanup();
        materials = [];
    }
}

/// <summary>Chooses the material itself by the word of an option: a pattern, a kind of foil. An unknown word leaves the authored one.</summary>
public sealed class VfxAttributeAssignMaterialFromKeyMap(CollectibleVfx.MaterialOptions material, string attributeKey) : CollectibleVfxAttribute
{
    public required IReadOnlyDictionary<string, Func<ShaderMaterial>> KeyMaterialList { get; init; }

    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        if (groupData.VfxDataModel.TryGetAttributeValue<string>(attributeKey, out var word) && KeyMaterialList.TryGetValue(word ?? "", out var make)) groupData.Vfx.Wear(material, make());
        return Done;
    }
}
