using static Velkor.URLs;

namespace Velkor.Collectibles;

public sealed partial class CollectibleModel
{
    /// <summary>The one league whose logo carries the year of its last redesign.</summary>
    const string RedesignedLeague = "HBR", RedesignYear = "-2017";

    /// <summary>All that a face can show of a card. The numbers stand in stored templates.</summary>
    public enum Property
    {
        Name_Full, Name_Primary, Name_Secondary, Name_Initials, Bio, Identifier, Designation_Name, Designation_Abbreviation,
        Image_FrontNormal, Image_FrontSmall, Image_BackNormal, Image_BackSmall,
        Image_FrontNormal_PNG, Image_FrontSmall_PNG, Image_BackNormal_PNG, Image_BackSmall_PNG,
        Image_Background, Image_Background_PNG, Image_Middleground_PNG, Image_Foreground_PNG,
        Video, Year, Parallel_Name, Parallel_Color, BorderKey, PrimaryTextColor, SecondaryTextColor,
        Team_Name, Team_Nickname, Team_Location, Team_Color,
        Team_ImageNormal_OverDark, Team_ImageSmall_OverDark, Team_ImageNormal_OverLight, Team_ImageSmall_OverLight, League_Image,
        Scoring_Active, Scoring_Boost, Scoring_Boost_Formatted, Scoring_AveragePoints, Scoring_AveragePoints_Signed,
        Scoring_SeasonPoints, Scoring_SeasonPoints_Signed, Scoring_Games,
        Video_Title, Video_Description, Designation_ImagePrimary, Designation_ImageSecondary, WeightClass,
        Heat_Index, Heat_Boost, Heat_Boost_Formatted,
    }

    public object? GetPropertyFieldValue(Property key) => key switch
    {
        Property.Name_Full => FullName,
        Property.Name_Primary => PrimaryName,
        Property.Name_Secondary => SecondaryName,
        Property.Name_Initials => Initial(PrimaryName) + Initial(SecondaryName),
        Property.Bio => Dto.Options?.Details?.English,
        Property.Identifier => Identifier,
        Property.Designation_Name => Designation?.Name,
        Property.Designation_Abbreviation => Designation?.Abbreviation,
        Property.Image_FrontNormal => CardImage(LARGE_IMAGE),
        Property.Image_FrontSmall => CardImage(HEAD_IMAGE),
        Property.Image_BackNormal => CardImage(InOwnLanguage(LARGE_BACK_IMAGE)),
        Property.Image_BackSmall => CardImage(InOwnLanguage(HEAD_BACK_IMAGE)),
        Property.Image_FrontNormal_PNG => CardImage(DIE_CUT_FRONT),
        Property.Image_FrontSmall_PNG => CardImage(DIE_CUT_FRONT_THUMBNAIL),
        Property.Image_BackNormal_PNG => CardImage(InOwnLanguage(DIE_CUT_BACK)),
        Property.Image_BackSmall_PNG => CardImage(InOwnLanguage(DIE_CUT_BACK_THUMBNAIL)),
        Property.Image_Background => CardImage(BACKGROUND),
        Property.Image_Background_PNG => CardImage(DIE_CUT_BACKGROUND),
        Property.Image_Middleground_PNG => CardImage(DIE_CUT_MIDDLEGROUND),
        Property.Image_Foreground_PNG => CardImage(DIE_CUT_FOREGROUND),
        Property.Video => GetPlayerVideoUrl(Video),
        Property.Year => Year,
        Property.Parallel_Name => Parallel?.Name,
        Property.Parallel_Color => Parallel?.HexColor,
        Property.BorderKey => BorderKey,
        Property.PrimaryTextColor => PrimaryTextColor,
        Property.SecondaryTextColor => SecondaryTextColor,
        Property.Team_Name => Affiliation?.Name,
        Property.Team_Nickname => Affiliation?.Alias,
        Property.Team_Location => Affiliation?.Location,
        Property.Team_Color => Affiliation?.HexColor,
        Property.Team_ImageNormal_OverDark => Logo(""),
        Property.Team_ImageSmall_OverDark => Logo("small-"),
        Property.Team_ImageNormal_OverLight => Logo("lightbg-"),
        Property.Team_ImageSmall_OverLight => Logo("lightbg-small-"),
        Property.League_Image => LeagueLogo(League?.ShortName),
        Property.Scoring_Active => IsScoring,
        Property.Scoring_Boost => CalculatedBoost,
        Property.Scoring_Boost_Formatted => BoostDisplay,
        Property.Scoring_AveragePoints => AveragePoints,
        Property.Scoring_AveragePoints_Signed => UIUtility.FormatSignedNumber(AveragePoints),
        Property.Scoring_SeasonPoints => SeasonPoints,
        Property.Scoring_SeasonPoints_Signed => UIUtility.FormatSignedNumber(SeasonPoints),
        Property.Scoring_Games => Scores?.GameModels,
        Property.Video_Title => VideoTitle,
        Property.Video_Description => VideoDescription,
        Property.Designation_ImagePrimary => DesignationImage(DESIGNATION_IMAGE_PRIMARY, Designation?.PrimaryImage),
        Property.Designation_ImageSecondary => DesignationImage(DESIGNATION_IMAGE_SECONDARY, Designation?.SecondayImage),
        Property.WeightClass => Dto.Options?.Details?.WeightClass,
        Property.Heat_Index => HeatIndexId,
        _ => null,
    };

    float AveragePoints => Scores?.CalculatedAverageGamePoints ?? 0;
    float SeasonPoints => Scores?.CalculatedPoints ?? 0;

    /// <summary>The player from head to foot, also where the card has only a portrait.</summary>
    public string FigureImage => CardImage(WHOLE_FIGURE);

    string CardImage(string suffix) => ENTITY_IMAGE_URL + Image + suffix;

    string? Logo(string kind) =>
        Affiliation is { } team ? $"{TEAM_IMAGE_URL}logo-color-{kind}{Uri.EscapeDataString(team.Image ?? "")}.png" : null;

    static string? LeagueLogo(string? league) =>
        league is null ? null : $"{LEAGUE_IMAGE_URL}logo-color-{league}{(league == RedesignedLeague ? RedesignYear : "")}.png";

    static string? DesignationImage(string folder, string? image) =>
        string.IsNullOrEmpty(image) ? null : $"{DESIGNATION_IMAGE_URL}{folder}{Uri.EscapeDataString(image)}.png";

    // a name may begin with a sign that takes two characters, such as an emoji
    static string Initial(string? name) => string.IsNullOrEmpty(name) ? "" : name.EnumerateRunes().First().ToString();
}
