namespace Velkor.Backend.Worlds;

/// <summary>An effect that lies over cards or answers when they are touched.</summary>
/// <param name="Template">The name under which the app knows how it is built.</param>
/// <param name="Colour">"#RRGGBB", and how much brighter than that, as in "#FFD54A:0.5".</param>
/// <param name="Sampler">The ramp of colours that it takes its light from, if it does.</param>
/// <param name="Options">What the template may be told besides. Lists of numbers are texts, as in "0.5,1".</param>
public sealed record Effect(string Id, string Template, string Colour, string? Sampler, float Intensity, IReadOnlyDictionary<string, object> Options)
{
    static readonly Dictionary<string, object> none = [];
    static readonly Dictionary<string, object> light = new() { ["blend"] = "Add" };

    public static readonly Effect Silver = new("foil-silver", "foil", "#E8EEF6:0.2", "sampler-ramp", 0.7f, light);
    public static readonly Effect Rainbow = new("foil-rainbow", "foil", "#FFFFFF:0.2", "sampler-rainbow", 0.85f, light);
    public static readonly Effect Gold = new("foil-gold", "foil", "#FFD54A:0.5", "sampler-gold", 0.85f, light);
    public static readonly Effect Stars = new("sparkle-stars", "sparkle", "#CFE3FF:0.5", null, 0.8f, none);
    public static readonly Effect Paint = new("paint-tide", "touchpaint", "#1FA2E0", "sampler-ice", 0.7f, none);
    public static readonly Effect Sparks = new("burst-ember", "burst", "#F2542D:1", "sampler-fire", 0.8f, light);
    public static readonly Effect Seal = new("sticker-award", "sticker", "#EDBB45", "sampler-gold", 1, none);
    public static readonly Effect Shake = new("shake-name", "shake", "#FFFFFF", null, 0.7f, none);

    public static readonly IReadOnlyList<Effect> All = [Silver, Rainbow, Gold, Stars, Paint, Sparks, Seal, Shake];
}

/// <summary>An effect on a card.</summary>
/// <param name="Mask">The picture that says where it shows; everywhere when there is none.</param>
public sealed record CardEffect(Effect Effect, string? Mask, bool IsOnBack = false)
{
    static readonly CardEffect[] award = [new(Effect.Seal, null), new(Effect.Shake, null)];

    /// <summary>Those of each printing, so that people know what a colour promises: Tide can be painted on, Ember throws sparks, all others shine.</summary>
    static readonly CardEffect[][] ofPrinting =
    [
        [],
        [new(Effect.Paint, "mask-waves")],
        [new(Effect.Sparks, null)],
        [new(Effect.Silver, "mask-frame")],
        [new(Effect.Rainbow, "mask-diamonds")],
        [new(Effect.Stars, "mask-stars")],
        [new(Effect.Gold, "mask-full"), new(Effect.Gold, "mask-frame", IsOnBack: true)],
        [new(Effect.Rainbow, "mask-waves"), new(Effect.Stars, "mask-stars"), new(Effect.Rainbow, "mask-full", IsOnBack: true)],
    ];

    public static IReadOnlyList<CardEffect> Of(Card card) => card.IsAward ? award : ofPrinting[card.Parallel.Order - 1];
}
