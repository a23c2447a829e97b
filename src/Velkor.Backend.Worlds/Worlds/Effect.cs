namespace Velkor.Backend.Worlds;

/// <summary>An effect that lies over cards or answers when they are touched.</summary>
/// <param name="Template">The name under which the app knows how it is built.</param>
/// <param name="Colour">"#RRGGBB", and how much brighter than that, as in "#FFD54A:0.5".</param>
/// <param name="Sampler">The ramp of colours that it takes its light from, if it does.</param>
/// <param name="Options">What the template may be told besides. Lists of numbers are texts, as in "0.5,1".</param>
public sealed record Effect(string Id, string Template, string Colour, string? Sampler, float Intensity, IReadOnlyDictionary<string, object> Options)
{
    static readonly Dictionary<string, object> none = [];

    // light alone would not be seen on white paper
    static readonly Dictionary<string, object> mirror = new() { ["blend"] = "Transparency" };

    // a light that runs along the rim
    public static readonly Effect Tide = new("rim-tide", "foil", "#6CC4FF:0.6", null, 1, none);
    public static readonly Effect Ember = new("rim-ember", "foil", "#FF8A5C:0.6", null, 1, none);
    public static readonly Effect Honour = new("rim-award", "foil", "#FFD98A:0.6", null, 1, none);

    // foil over the whole ground
    public static readonly Effect Silver = new("foil-silver", "foil", "#E8EEF6", "sampler-silver", 0.9f, mirror);
    public static readonly Effect Rainbow = new("foil-rainbow", "foil", "#FFFFFF", "sampler-rainbow", 0.8f, mirror);
    public static readonly Effect Gold = new("foil-gold", "foil", "#FFE08A", "sampler-gold", 0.8f, mirror);
    public static readonly Effect Gem = new("foil-gem", "foil", "#FFFFFF:0.2", "sampler-rainbow", 0.9f, new Dictionary<string, object> { ["pattern"] = "Facets" });

    // what answers
    public static readonly Effect Sparks = new("burst-ember", "burst", "#FF8A3C:0.5", null, 1, none);
    public static readonly Effect Paint = new("paint-night", "touchpaint", "#FFFFFF", "sampler-rainbow", 0.9f, new Dictionary<string, object> { ["trail"] = "LongTrail", ["brush"] = 1.2 });
    public static readonly Effect Stars = new("sparkle-stars", "sparkle", "#FFF4D6", null, 0.9f, new Dictionary<string, object> { ["interval"] = "0.05,0.16" });
    public static readonly Effect Glitter = new("shake-glitter", "shake", "#FFFFFF", null, 1, none);
    public static readonly Effect Confetti = new("shake-gold", "shake", "#FFD36A", null, 1, none);

    /// <summary>The seal of what was printed in small numbers.</summary>
    public static readonly Effect Seal = new("sticker-seal", "sticker", "#FFFFFF", "sampler-rainbow", 0.9f, none);

    /// <summary>What the app is told of: one that is missing here is seen on no card.</summary>
    public static readonly IReadOnlyList<Effect> All = [Tide, Ember, Honour, Silver, Rainbow, Gold, Gem, Sparks, Paint, Stars, Glitter, Confetti, Seal];
}

/// <summary>An effect on a card.</summary>
/// <param name="Mask">The picture that says where it shows; everywhere when there is none.</param>
public sealed record CardEffect(Effect Effect, string? Mask, bool IsOnBack = false)
{
    const string Rim = "mask-rim", Frame = "mask-frame";

    static readonly CardEffect seal = new(Effect.Seal, null, IsOnBack: true);

    /// <summary>
    /// Plain cards lie still, and each rarer printing has one thing more: a light on its rim, sparks, foil, all colours of it, light to paint with, stars,
    /// and glitter to be stirred. Foil lies behind the figure, so that faces stay faces.
    /// </summary>
    public static IReadOnlyList<CardEffect> Of(Card card)
    {
        // in a film the figure moves
        string ground = card.Film is null ? $"ground-{card.Image}" : Rim;
        if (card.IsAward)
            return [new(Effect.Honour, Rim), new(Effect.Confetti, null)];
        return card.Parallel.Order switch
        {
            2 => [new(Effect.Tide, Rim)],
            3 => [new(Effect.Ember, Rim), new(Effect.Sparks, null)],
            4 => [new(Effect.Silver, ground), seal],
            // as it leans, the figure gives way to others: a place left free for it would be seen in them
            5 => [new(Effect.Rainbow, Frame), seal],
            6 => [new(Effect.Paint, ground), seal],
            7 => [new(Effect.Gold, ground), new(Effect.Stars, null), seal],
            8 => [new(Effect.Gem, ground), new(Effect.Stars, null), new(Effect.Glitter, null), seal],
            _ => [],
        };
    }
}
