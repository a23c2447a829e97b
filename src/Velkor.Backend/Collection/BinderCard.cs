using System.Globalization;
using Velkor.Backend.Contests;
using Velkor.Backend.Packs;
using Velkor.Backend.Queries;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Collection;

/// <summary>A card in a binder: what it is, and what it is to its owner and to the reader.</summary>
internal sealed class BinderCard(Binder binder, Card card, int place)
{
    /// <summary>What requests filter and sort by.</summary>
    public static readonly Fields<BinderCard> Fields = new Fields<BinderCard>()
        .Add("id", static card => card.Card.Id)
        .Add("year", static card => card.Card.Set.Year)
        .Add("parallel_id", static card => card.Card.Parallel.Id)
        .Add("affiliation_id", static card => card.Card.Person.Club.Id)
        .Add("league_id", static card => card.Card.Person.Club.League.Id)
        .Add("designation_id", static card => card.Card.Person.Position.Id)
        .Add("set_id", static card => card.Card.Set.Id)
        .Add("tags", static card => (string[])[card.Card.Set.Id, .. card.binder.Scores?.EveningsOf(card.Card.Person) ?? []])
        .Add("is_award", static card => card.Card.IsAward)
        .Add("untradable", static card => card.Card.IsAward)
        .Add("availability", static card => card.Availability)
        .Add("boost", static card => card.Card.Parallel.Boost)
        .Add("contest_boost", static card => card.binder.Scores?.FactorOf(card.Card) ?? 0)
        .Add("common_boost", static card => Math.Min(Slot.MostFactor, card.binder.Scores?.FactorOf(card.Card) ?? 0))
        .Add("average_points", static card => card.binder.Scores?.AverageOf(card.Card.Person) ?? 0)
        .Add("is_scoring", static card => card.binder.Scores is not null && card.Card.Person.Club.Id.Length > 0)
        .Add("is_owned", static card => card.Owned > 0)
        .Add("has_doubles", static card => card.Owned > 1)
        .Add("they_need", static card => card.binder.IsNeeded(card.Card))
        .Add("name", static card => card.SortName)
        .Add("rarity", static card => card.Card.Parallel.Order)
        .Add("newness", static card => card.Newness)
        .Add("checklist_num", static card => card.Card.Number)
        .Add("duplicates", static card => card.Owned)
        .Add("ordered_ids", static card => card.Place);

    static readonly string[] goldBurst = ["gold-burst"];

    static readonly object[] goldenText =
    [
        new { CustomizationName = "primary_text_color", CustomizationValue = "#FFE9B0" },
        new { CustomizationName = "secondary_text_color", CustomizationValue = "#E0A72E" },
    ];

    readonly Binder binder = binder;

    public Card Card => card;

    int Place => place;

    int Owned => binder.Owned(card);

    /// <summary>What nobody can have yet comes last.</summary>
    double Newness => card.Set.Availability == Worlds.Availability.ComingSoon ? -1 : binder.Market.NewnessOf(card.Set);

    string SortName => card.Person.FamilyName.Length == 0 ? card.Person.GivenName : $"{card.Person.FamilyName} {card.Person.GivenName}";

    string Availability => card.Set.Availability switch
    {
        Worlds.Availability.ComingSoon => "coming_soon",
        Worlds.Availability.SoldOut => "sold_out",
        _ when card.IsAward || PrintRun.IsSoldOut(binder.Market, card, binder.Age, binder.Prints(card).Printed) => "sold_out",
        _ => "for_sale",
    };

    string[] SearchFields => [card.Person.Name, card.Person.Club.Name, card.Person.Position.Name, card.Set.Name, card.Parallel.Name];

    /// <summary>Whether what somebody looks for stands somewhere on the card.</summary>
    public bool Matches(SearchWords search) => search.AreIn(SearchFields);

    /// <summary>A copy of it, as answers name those that somebody just got.</summary>
    public object ToInstance() => new { CollectibleDefinitionId = card.Id, CollectibleDefinition = ToRecord() };

    public object ToRecord()
    {
        var (person, set, variant) = (card.Person, card.Set, card.Variant);
        var (printed, burned) = binder.Prints(card);
        var copies = PrintRun.Copies(binder.Market, card, binder.Age, printed);
        var biography = binder.World.BiographyOf(person);
        return new
        {
            card.Id,
            MongoId = card.Id,
            InternalName = card.Id,
            PrimaryName = person.GivenName,
            SecondaryName = person.FamilyName,
            set.Year,
            card.Image,
            // What is neither a film nor nothing says that a card lies still.
            Video = card.Film ?? (card.IsAward ? null : "0"),
            PublishStatus = set.Availability == Worlds.Availability.ComingSoon ? "coming_soon" : "published",
            Availability,
            LimitedCount = card.Parallel.PrintRun,
            PrintedCount = copies,
            ActiveCount = copies - burned,
            BurnedCount = burned,
            CollectibleType = "card",
            CalculatedUntradability = card.IsAward,
            CalculatedBoost = card.Parallel.Boost,
            OwnedCount = Owned,
            MyOwnedCount = binder.ReaderOwned(card),
            MinReq = binder.Kept(card),
            Locked = binder.IsMarked(card, Marks.Lock),
            Favorited = binder.IsMarked(card, Marks.Favourite),
            Wishlisted = binder.IsMarked(card, Marks.Wish),
            Tradelisted = binder.IsMarked(card, Marks.Trade),
            Flagged = binder.IsMarked(card, Marks.Bookmark),
            SearchFields,
            ChecklistNum = card.Number,
            // Some belong to no club, play in no position, or come in no set.
            AffiliationId = Named(person.Club.Id),
            DesignationId = Named(person.Position.Id),
            ParallelId = Named(card.Parallel.Id),
            PrimaryTemplateId = BinderContext.IdOf(Front.Of(card)),
            Scores = binder.Scores?.Of(person, card.Parallel.Boost),
            CelebrationEffects = card.Parallel.Order == 7 ? goldBurst : null,
            SetMeta = variant.Id.Length == 0 ? null : new
            {
                SetName = set.Name,
                SetId = set.Id,
                WaveName = variant.Wave.Name,
                WaveId = variant.Wave.Id,
                VariantName = variant.Name,
                VariantId = variant.Id,
            },
            Options = new
            {
                person.Id,
                Identifier = person.Number.ToString(CultureInfo.InvariantCulture),
                ExternalKey = person.Id,
                Details = new
                {
                    biography.English,
                    biography.German,
                    biography.Spanish,
                    biography.WeightClass,
                    VideoTitle = card.Film is null ? null : person.Name,
                    VideoDesc = card.Film is null ? null : set.Description,
                },
                Customizations,
                card.IsAward,
                Meldable = !card.IsAward,
                // Nobody counts how many are printed of a card without a limit.
                HideCount = card.Parallel.PrintRun == 0,
                VfxChannels = CardEffect.Of(card).GroupBy(static effect => effect.IsOnBack).Select(static side => new
                {
                    Channel = side.Key ? 1 : 0,
                    VfxData = side.Select(static effect => new { effect.Effect.Id, Mask = effect.Mask is null ? null : new { Primary = effect.Mask } }),
                }),
            },
        };
    }

    static string? Named(string id) => id.Length == 0 ? null : id;

    // What the front's template asks of the card.
    IEnumerable<object>? Customizations
    {
        get
        {
            if (Front.BorderOf(card) is { } border) return [new { CustomizationName = "border_template_key", CustomizationValue = border }, .. goldenText];
            return card.IsAward ? goldenText : null;
        }
    }
}
