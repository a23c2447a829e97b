using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>
/// A value for one property of a shader that a component writes for a while: it can remember what was there before, and put that back. Effects of
/// cards have setters that follow the card's data instead, such as <see cref="ShaderFloatSetter"/>.
/// </summary>
public abstract class ShaderSetting(string propertyName)
{
    protected bool UsesOriginal { get; private set; }
    protected bool CachesOriginal { get; private set; }

    public string PropertyName => propertyName;

    /// <summary>Comes before the first value, and again before the former one is put back.</summary>
    /// <param name="useOriginalValue">Write what was there before.</param>
    /// <param name="cacheOriginalValueOnSet">Remember what is there now.</param>
    public void InitializeSetting(bool useOriginalValue, bool cacheOriginalValueOnSet) => (UsesOriginal, CachesOriginal) = (useOriginalValue, cacheOriginalValueOnSet);

    /// <param name="blend">How far an adjustable setting has come, from 0 to 1.</param>
    public abstract void SetValue(ShaderMaterial material, float blend = 1);

    /// <summary>For those settings that mean something to a graphic without a shader.</summary>
    public virtual void SetValue(Graphic? graphic, float blend = 1) { }
}

/// <summary>A fixed value.</summary>
public abstract class ShaderSettingValue<T>(string propertyName, T value) : ShaderSetting(propertyName)
{
    T? original;
    bool isKnown;

    public T? Value => UsesOriginal ? original : value;

    /// <summary>Whether what was there at first is remembered, and not what was there last.</summary>
    protected virtual bool KeepsFirst => false;

    protected abstract T? Read(ShaderMaterial material);
    protected abstract void Write(ShaderMaterial material, T? value);

    public sealed override void SetValue(ShaderMaterial material, float blend = 1)
    {
        Remember(() => Read(material));
        Write(material, Value);
    }

    protected void Remember(Func<T?> read)
    {
        if (!CachesOriginal || (isKnown && KeepsFirst)) return;
        (original, isKnown) = (read(), true);
    }
}

public sealed class FloatShaderSetting(string propertyName, float value) : ShaderSettingValue<float>(propertyName, value)
{
    protected override float Read(ShaderMaterial material) => material.GetFloat(PropertyName);
    protected override void Write(ShaderMaterial material, float value) => material.SetFloat(PropertyName, value);
}

public sealed class IntShaderSetting(string propertyName, int value) : ShaderSettingValue<int>(propertyName, value)
{
    protected override int Read(ShaderMaterial material) => (int)material.GetFloat(PropertyName);
    protected override void Write(ShaderMaterial material, int value) => material.SetFloat(PropertyName, value);
}

public sealed class VectorShaderSetting(string propertyName, Vector4 value) : ShaderSettingValue<Vector4>(propertyName, value)
{
    protected override Vector4 Read(ShaderMaterial material) => material.GetVector(PropertyName);
    protected override void Write(ShaderMaterial material, Vector4 value) => material.SetVector(PropertyName, value);
}

public sealed class ColorShaderSetting(string propertyName, Color value) : ShaderSettingValue<Color>(propertyName, value)
{
    protected override bool KeepsFirst => true;
    protected override Color Read(ShaderMaterial material) => material.GetColor(PropertyName);
    protected override void Write(ShaderMaterial material, Color value) => material.SetColor(PropertyName, value);

    public override void SetValue(Graphic? graphic, float blend = 1)
    {
        if (graphic is null) return;
        Remember(() => graphic.Color);
        graphic.Color = Value;
    }
}

/// <summary>A picture for a shader. The setting keeps the former one until it goes.</summary>
public sealed class TextureShaderSetting(string propertyName, Picture? value) : ShaderSettingValue<Picture?>(propertyName, value), IDisposable
{
    Picture? kept;

    protected override bool KeepsFirst => true;
    protected override Picture? Read(ShaderMaterial material) => kept = material.GetPicture(PropertyName)?.Share();
    protected override void Write(ShaderMaterial material, Picture? value) => material.SetPicture(PropertyName, value);

    public override void SetValue(Graphic? graphic, float blend = 1)
    {
        if (graphic is not Image image) return;
        Remember(() => kept = image.Picture?.Share());
        image.Picture = Value?.Share();
    }

    public void Dispose() => kept?.Dispose();
}

/// <summary>A value on its way from one to another. Curves that swing beyond do so here, too.</summary>
public abstract class ShaderSettingAdjustableValue<T>(string propertyName, T start, T end) : ShaderSetting(propertyName)
{
    public T Start => start;
    public T End => end;

    /// <summary>One of <see cref="Engine.Easing"/>.</summary>
    public Func<float, float> Easing { get; init; } = Engine.Easing.Linear;

    protected abstract T Mix(float share);
    protected abstract void Write(ShaderMaterial material, T value);

    public sealed override void SetValue(ShaderMaterial material, float blend = 1) => Write(material, Mix(Easing(blend)));
}

public sealed class FloatAdjustableShaderSetting(string propertyName, float start = 0, float end = 0) : ShaderSettingAdjustableValue<float>(propertyName, start, end)
{
    protected override float Mix(float share) => Start + (End - Start) * share;
    protected override void Write(ShaderMaterial material, float value) => material.SetFloat(PropertyName, value);
}

public sealed class VectorAdjustableShaderSetting(string propertyName, Vector4 start = default, Vector4 end = default) : ShaderSettingAdjustableValue<Vector4>(propertyName, start, end)
{
    protected override Vector4 Mix(float share) => Start + (End - Start) * share;
    protected override void Write(ShaderMaterial material, Vector4 value) => material.SetVector(PropertyName, value);
}

public sealed class ColorAdjustableShaderSetting(string propertyName, Color start, Color end) : ShaderSettingAdjustableValue<Color>(propertyName, start, end)
{
    protected override Color Mix(float share)
    {
        var mixed = Start.ToVector() + (End.ToVector() - Start.ToVector()) * share;
        return new Color(mixed.X, mixed.Y, mixed.Z, mixed.W);
    }

    protected override void Write(ShaderMaterial material, Color value) => material.SetColor(PropertyName, value);

    public override void SetValue(Graphic? graphic, float blend = 1)
    {
        if (graphic is not null) graphic.Color = Mix(Easing(blend));
    }
}
