using System.Numerics;

namespace Velkor.Collectibles;

/// <summary>Gives sprays the colour of the effect's definition, the more transparent the weaker the effect is.</summary>
public sealed class VfxAttributeParticleColor(params IReadOnlyList<Particles> particles) : CollectibleVfxAttribute
{
    public Color Value { get; init; } = Color.White;

    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        var data = groupData.VfxDataModel;
        var color = data.TryGetColor(VfxColorDataKey.Primary, out var given) ? given.WithAlpha(given.A * data.Intensity) : Value;
        foreach (var spray in particles) spray.Color = color;
        return Done;
    }
}

/// <summary>Reads the least and the greatest size or life of sparks from an option such as "0.5,1".</summary>
public sealed class VfxAttributeParticleMinMaxProperty(VfxAttributeParticleMinMaxProperty.ParticlePropertyOptions property, string attributeKey, Spread value, params IReadOnlyList<Particles> particles)
    : CollectibleVfxAttribute
{
    public enum ParticlePropertyOptions { Size, Lifetime }

    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        var range = VfxRanges.Find(groupData.VfxDataModel, attributeKey) ?? value;
        foreach (var spray in particles)
        {
            if (property == ParticlePropertyOptions.Size) spray.Size = range;
            else spray.Life = range;
        }
        return Done;
    }
}

/// <summary>Says in an option whether sparks lie flat on the card ("Local") or look at the viewer ("Billboard").</summary>
public sealed class VfxAttributeParticleRenderAlignment(string attributeKey, bool facesViewer, params IReadOnlyList<Particles> particles) : CollectibleVfxAttribute
{
    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        groupData.VfxDataModel.TryGetAttributeValue<string>(attributeKey, out var word);
        foreach (var spray in particles) spray.FacesViewer = word switch { "Local" => false, "Billboard" => true, _ => facesViewer };
        return Done;
    }
}

/// <summary>
/// Lets sparks rise where a picture is bright: a mask that the data names, or else the card's own face. They come while the app is being tilted, one by
/// one; a card that nobody moves lies still.
/// </summary>
public sealed class VfxAttributeParticleOnImageAlpha(Particles particles) : CollectibleVfxAttribute
{
    // enough for any pattern, and read in no time
    const int Columns = 46, Rows = 64;

    CollectibleVfxData? data;
    Spread interval;
    double next;
    bool isLooking;

    /// <summary>The option for the seconds between two sparks.</summary>
    public string EmitIntervalMinMaxAttributeKey { get; init; } = "";
    public Spread EmitIntervalDefault { get; init; } = new(0.01f, 0.05f);

    public override Task<(bool Success, string? Error)> EvaluateAttributeAsync(CollectibleVfxData groupData, CancellationToken token)
    {
        interval = VfxRanges.Find(groupData.VfxDataModel, EmitIntervalMinMaxAttributeKey) ?? EmitIntervalDefault;
        if (GyroscopeManager.Instance?.Register(OnTilted) == true) data = groupData;
        return Done;
    }

    void OnTilted(GyroscopeData sample)
    {
        var now = particles.Stage.Time.Now;
        if (now < next || isLooking || !particles.IsRunning) return;
        next = now + interval.Draw(particles.Stage.Run);
        if (particles.Points is not null) particles.Emit(particles.Points.Count > 0 ? 1 : 0);
        // the face has been put together by now
        else data!.Vfx.Start(LookForPoints);
    }

    async Task LookForPoints(CancellationToken token)
    {
        isLooking = true;
        try
        {
            var points = await FindPoints(data!, token);
            if (!token.IsCancellationRequested) particles.Points = points;
        }
        catch (InvalidOperationException) when (data?.View.Face is not { IsRunning: true })
        {
            // whoever leafs quickly has put the card away; when it is seen again, the next tilt looks anew
        }
        finally
        {
            isLooking = false;
        }
    }

    static async Task<List<Vector2>> FindPoints(CollectibleVfxData groupData, CancellationToken token)
    {
        if (groupData.VfxDataModel.TryGetMask(VfxImageDataKey.Primary, out var mask))
        {
            if (mask.Texture is { } own) return PointsOf(own, 0.9f);
            if (string.IsNullOrEmpty(mask.Url) || await VfxPictures.Fetch(mask.Url, groupData, token) is not { } loaded) return [];
            var points = PointsOf(loaded.Texture, 0.9f);
            Textures.TextureManager.Existing.FreeTexture(loaded.Url, loaded.Texture);
            return points;
        }
        if (groupData.View.Face is not { IsRunning: true } face) return [];
        using var picture = await face.Capture();
        return PointsOf(picture, 0.72f);
    }

    // seen from the middle of the face
    static List<Vector2> PointsOf(Picture picture, float brightness)
    {
        var points = new List<Vector2>();
        for (var row = 1; row < Rows; row++)
            for (var column = 1; column < Columns; column++)
            {
                var pixel = picture.ReadPixel(picture.Width * column / Columns, picture.Height * row / Rows);
                if (Math.Min(pixel.R, Math.Min(pixel.G, pixel.B)) < brightness || pixel.A < 0.9f) continue;
                points.Add(new Vector2((float)column / Columns - 0.5f, 0.5f - (float)row / Rows) * new Vector2(CollectibleFactory.FaceWidth, CollectibleFactory.FaceHeight));
            }
        return points;
    }

    public override void Cleanup()
    {
        if (data is not null) GyroscopeManager.Instance?.Deregister(OnTilted);
        (data, particles.Points) = (null, null);
    }
}

static class VfxRanges
{
    public static Spread? Find(VfxDataModel data, string attributeKey) =>
        data.TryGetAttributeArray<float>(attributeKey, out var given) && given is [var least, var most, ..] ? new Spread(least, most) : null;
}
