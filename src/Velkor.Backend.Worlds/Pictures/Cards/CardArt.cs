using SkiaSharp;
using Velkor.Backend.Pictures.Drawing;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Cards;

/// <summary>What a design needs to know of the card that it draws.</summary>
internal sealed class CardArt(Card card)
{
    public const float Width = 736;
    public const float Height = 1024;
    public const float Corner = 34;
    public static readonly SKRect Area = new(0, 0, Width, Height);

    public Card Card => card;
    public CardDesign Design { get; } = CardDesigns.Find(card.Set.Design);
    public int Issue => card.Set.Issue;
    public Person Person => card.Person;
    public Club Club => card.Person.Club;
    public CardParallel Parallel => card.Parallel;

    /// <summary>What is written large.</summary>
    public string Surname { get; } = card.Person.FamilyName.Length > 0 ? card.Person.FamilyName : card.Person.GivenName;

    /// <summary>What stands above it. Those with one name only are called after their club's town.</summary>
    public string Forename { get; } = card.Person.FamilyName.Length > 0 ? card.Person.GivenName : card.Person.Club.Location;

    public SKColor Primary { get; } = Colours.Of(card.Person.Club.Primary);
    public SKColor Secondary { get; } = Colours.Of(card.Person.Club.Secondary);
    public SKColor Accent { get; } = Colours.Of(card.Person.Club.Accent);
    public SKColor Colour { get; } = Colours.Of(card.Parallel.Colour);

    /// <summary>Chance that belongs to this card's checklist place, the same in every printing.</summary>
    public Dice Dice(string purpose) => new($"{purpose} {card.Set.Id} {card.Person.Id}");

    /// <summary>The printing's material; <paramref name="paper"/> stands in for it on the plain printing.</summary>
    public SKShader Foil(SKColor paper, SKRect? area = null) => Drawing.Foil.Shader(Parallel.Finish, Colour, area ?? Area, paper);
}
