using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>Lets a finger paint: an effect shines where the finger has been, and the trail fades. While nobody paints, nothing is drawn.</summary>
public sealed class TouchPaintView : Component, ITouchView
{
    public enum PaintTrailType { Endless, LongTrail, MediumTrail, ShortTrail, None }

    /// <summary>As a share of the card's width.</summary>
    const float WidthOfBrush = 0.16f;

    ShaderMaterial? material;
    Routine? painting;
    Vector2? brush;
    float brushSize, fillAmount, delayTimer;

    /// <summary>How long the trail goes on fading after the last touch, in seconds.</summary>
    public float Delay { get; init; } = 3;

    /// <summary>The picture of the material that is painted on.</summary>
    public const string PaintProperty = "_Paint";

    // an effect is set up before it is seen for the first time
    PaintMask Mask => field ??= Owner.Add(new PaintMask());

    /// <summary>Begins with a clean card.</summary>
    public void Setup(ShaderMaterial paintMaterial, float size, PaintTrailType trail)
    {
        (material, brushSize, fillAmount) = (paintMaterial, size * WidthOfBrush, GetFillAmount(trail));
        Mask.Fill(Color.Black);
        material.SetPicture(PaintProperty, Mask.Picture);
    }

    public void Forget()
    {
        painting?.Stop();
        (material, brush) = (null, null);
    }

    /// <summary>The share of the paint that goes in each sixtieth of a second.</summary>
    static float GetFillAmount(PaintTrailType trail) => trail switch
    {
        PaintTrailType.LongTrail => 0.01f,
        PaintTrailType.MediumTrail => 0.05f,
        PaintTrailType.ShortTrail => 0.13f,
        PaintTrailType.None => 1,
        _ => 0,
    };

    public void OnBeginTouch(TouchPoint point) => Stroke(point.Place, point.Place);
    public void OnMovedTouch(TouchPoint point) => Stroke(brush ?? point.Place, point.Place);
    public void OnEndTouch(TouchPoint point) => (brush, delayTimer) = (null, 0);

    void Stroke(Vector2 from, Vector2 to)
    {
        Mask.Stroke(from, to, brushSize, Color.White);
        (brush, delayTimer) = (to, 0);
        if (painting is not { IsRunning: true }) RestartWhileActive(ref painting, Paint);
    }

    async Task Paint(CancellationToken token)
    {
        // however long a finger rests, its trail fades when it is lifted
        while (brush is not null || delayTimer <= Delay)
        {
            material?.SetPicture(PaintProperty, Mask.Picture);
            await Wait.NextFrame(token);
            var seconds = Stage.Time.Delta;
            delayTimer += seconds;
            if (fillAmount > 0) Mask.Fill(Color.Black, 1 - MathF.Pow(1 - fillAmount, seconds * 60));
            // a finger that rests goes on shining
            if (brush is { } at) Mask.Stamp(at, brushSize, Color.White);
        }
    }
}

/// <summary>Sets a card up to be painted on: with which brush and how lasting its data says.</summary>
public sealed class VfxAttributeTouchPaint(TouchPaintView view, CollectibleVfx.MaterialOptions material) : CollectibleVfxAttribute
{
    public string BrushSizeAttributeKey { get; init; } = "";
    public string PaintTypeAttributeKey { get; init; } = "";
    public TouchPaintView.PaintTrailType DefaultPaintTrailType { get; init; }

    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        var data = groupData.VfxDataModel;
        data.TryGetAttributeValue(BrushSizeAttributeKey, out var size, 1f);
        data.TryGetAttributeValue<string>(PaintTypeAttributeKey, out var word);
        var trail = Enum.GetValues<TouchPaintView.PaintTrailType>().Where(type => $"{type}" == word).Append(DefaultPaintTrailType).First();
        view.Setup(groupData.Vfx.GetMaterial(material), size, trail);
        return Done;
    }

    public override void Cleanup() => view.Forget();
}
