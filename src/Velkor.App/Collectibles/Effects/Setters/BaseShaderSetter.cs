namespace Velkor.Collectibles;

/// <summary>Works one value out of a card's data and writes it into the materials of an effect.</summary>
public abstract class BaseShaderSetter
{
    public abstract Task<(bool Success, string? Error)> Apply(IReadOnlyList<ShaderMaterial> materials, CollectibleVfxData groupData, CancellationToken token);

    /// <summary>Whether it wants to hear how the app is being tilted.</summary>
    public virtual bool FollowsGyro => false;

    /// <summary>Told of each tilt.</summary>
    public virtual void SetterUpdate(IReadOnlyList<ShaderMaterial> materials, GyroscopeData gyroData) { }

    /// <summary>Gives back what was fetched.</summary>
    public virtual void Cleanup() { }

    protected static Task<(bool Success, string? Error)> Done => TaskUtility.Done;
}

/// <summary>Writes a value into one property of a shader.</summary>
public abstract class ShaderSetter<T>(string property) : BaseShaderSetter
{
    /// <summary>Holds when the data says nothing.</summary>
    public required T Value { get; init; }

    /// <summary>The option of the data that gives the value, if any does.</summary>
    public string? AttributeKey { get; init; }

    protected abstract T GetValue(VfxDataModel data);

    protected abstract void Write(ShaderMaterial material, string property, T value);

    public override Task<(bool Success, string? Error)> Apply(IReadOnlyList<ShaderMaterial> materials, CollectibleVfxData groupData, CancellationToken token)
    {
        var value = GetValue(groupData.VfxDataModel);
        foreach (var material in materials) Write(material, property, value);
        return Done;
    }
}
