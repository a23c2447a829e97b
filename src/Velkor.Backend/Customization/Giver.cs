namespace Velkor.Backend.Customization;

/// <summary>
/// Who gives faces, titles and certain cards. Each begins with others, so that what one of them shows isn't won from another in the meantime.
/// </summary>
internal enum Giver
{
    Season, SeasonPass, Campaign, Arcade, Gift,
}
