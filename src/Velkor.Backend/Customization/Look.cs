using System.Text.Json;
using Velkor.Backend.Requests;
using Velkor.Backend.Stores;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Customization;

/// <summary>A face or a word that people choose for their profile.</summary>
/// <param name="Name">What it is called; of a word the key of its text.</param>
/// <param name="IsFree">Everybody has it from the start. The others are won.</param>
internal sealed record Look(string Id, string Kind, string Name, bool IsFree)
{
    public const string Avatar = "avatar", Title1 = "user_title1", Title2 = "user_title2";

    /// <summary>Under which the store sells it. Only faces are sold.</summary>
    public string? ProductId => IsFree || Kind != Avatar ? null : $"portrait-{Id}";

    /// <param name="wonFrom">Who gives it to the reader next.</param>
    public object ToRecord(World world, string language, Giver? wonFrom)
    {
        var name = Kind == Avatar ? Name : Texts.Of("Titles", language)[Name];
        return new
        {
            Id, App = world.Edition, Name = name, CustomizationType = Kind, Status = "available", Acquisition = IsFree ? "immediate" : "unlock", LockedVisibility = "disabled",
            IsDefault = Id == LookCatalogue.Of(world).FreePortraits[0].Id,
            WonFrom = wonFrom?.ToString().ToLowerInvariant(), ProductId, Gems = ProductId is null ? 0 : Assortment.PortraitGems,
            // a text of its own inside the record
            Data = JsonSerializer.Serialize(new Dictionary<string, string> { [Kind == Avatar ? "image" : "title"] = Kind == Avatar ? Id : name }),
        };
    }
}
