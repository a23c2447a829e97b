namespace Velkor;

/// <summary>Turns the names of pictures and videos, as the backend gives them, into addresses on the content host of the current app.</summary>
public static class URLs
{
    public const string HEAD_IMAGE = "_head.jpg", LARGE_IMAGE = "_lg.jpg", HEAD_BACK_IMAGE = "_head_b.jpg", LARGE_BACK_IMAGE = "_lg_b.jpg";
    public const string DIE_CUT_FRONT = "_fdc.png", DIE_CUT_FRONT_THUMBNAIL = "_fdc_s.png", DIE_CUT_BACK = "_bdc.png", DIE_CUT_BACK_THUMBNAIL = "_bdc_s.png";
    public const string BACKGROUND = "_mbg.jpg", DIE_CUT_BACKGROUND = "_mbg.png", DIE_CUT_MIDDLEGROUND = "_mfg.png", DIE_CUT_FOREGROUND = "_mf.png", WHOLE_FIGURE = "_figure.png";
    public const string DESIGNATION_IMAGE_PRIMARY = "primary/", DESIGNATION_IMAGE_SECONDARY = "secondary/";

    /// <summary>The ending of a picture with words on it, in the language of the app: the first one has the plain name.</summary>
    public static string InOwnLanguage(string ending) =>
        Localization.Current.Language == Language.All[0] ? ending : ending.Replace(".", $"_{Localization.Current.Language.Code}.", StringComparison.Ordinal);

    static readonly RunSlot<Bases> bases = new();

    sealed record Bases(string? Entity, string? Team, string? League, string? Designation, string? Pack, string? VfxOption, string? VfxOverride, string? VfxSampler);

    static Bases Current => bases.Value ?? throw new InvalidOperationException("Content is asked for before the edition is known.");

    public static string? ENTITY_IMAGE_URL => Current.Entity;
    public static string? TEAM_IMAGE_URL => Current.Team;
    public static string? LEAGUE_IMAGE_URL => Current.League;
    public static string? DESIGNATION_IMAGE_URL => Current.Designation;
    public static string? PACK_IMAGE_URL => Current.Pack;
    public static string? VFXOPTION_IMAGE_URL => Current.VfxOption;
    public static string? VFXOPTION_OVERRRIDE_IMAGE_URL => Current.VfxOverride;
    public static string? VFXOPTION_IMAGESAMPLER_URL => Current.VfxSampler;

    /// <summary>Computes the stored bases for the current app.</summary>
    public static void InitURLs() => bases.Value = new Bases(Base("images/players"), Base("images/team"), Base("images/league"),
        Base("images/designations"), Base("images/packs"), Base("images/vfx/options"), Base("images/vfx/options/override"), Base("images/vfx/image_sampler"));

    public static string? GetGroupImageUrl(string? img) => img == "0" ? null : At("images/team", img, "logo-color-", ".png");
    /// <summary>An animated picture. Its sound lies beside it: the same address with "wav" in place of "mp4".</summary>
    public static string? GetPlayerVideoUrl(string? vid) => string.IsNullOrEmpty(vid) || vid == "0" ? null : GetVideoUrl(vid + "_sd.mp4");
    public static string? GetVideoUrl(string? video) => At("videos/players", video);
    public static string? GetNewsVideoUrl(string? video) => At("videos/news", video);
    public static string? GetNewsImageUrl(string? newsHeaderImage) => At("images/news", newsHeaderImage);

    /// <summary>A wide picture for any place of the app, by a name of small letters. It shows the people or things of the current app.</summary>
    public static string? GetHeaderImageUrl(string place) => GetNewsImageUrl($"header-{GameConfig.AppStringLower}-{place}.jpg");

    public static string? GetCampaignsImageUrl(string? campaignHeaderImage) => At("images/campaigns", campaignHeaderImage);
    public static string? GetProgressionsImageUrl(string? progressionHeaderImage) => At("images/progressions", progressionHeaderImage);
    public static string? GetFullSizePackImageUrl(string? packImg) => Pack(packImg, ".png");
    public static string? GetThumbnailPackImageUrl(string? packImg) => Pack(packImg, "_s.png");
    public static string? GetOpeningCelebrationImageUrl(string? img) => Pack(img, ".jpg");
    public static string? GetFullSizeTrophyImageUrl(string? image) => At("images/awards", image, "", "-l@2x.png");
    public static string? GetThumbnailTrophyImageUrl(string? image) => At("images/awards", image, "", "-s@2x.png");
    public static string? GetStoreProductImageUrl(string? productImg) => At("images/store/products", productImg, "", ".png");
    public static string? GetStoreProductHeaderImageUrl(string? productHeaderImg) => GetStoreProductImageUrl(productHeaderImg);
    public static string? GetFullSizeStorePackImageUrl(string? packImg) => GetStoreProductImageUrl(packImg);
    public static string? GetThumbnailStorePackImageUrl(string? packImg) => string.IsNullOrEmpty(packImg) ? null : GetStoreProductImageUrl(packImg + "_s");
    public static string? GetSetCollectionImageUrl(string? img) => At("images/sets", img, "", ".png");
    /// <summary>
    /// A thing that stands for a place or a reward: "box", "wheel", "stamps", "forge", "cup", "pennant", "photo", "map", "pass", "news", "lock", "coin", "gem",
    /// "ticket", "mail" as it came, "letter" once it was opened, "parcel" for a gift, "plate" for a title or, as in "place-store", a place.
    /// </summary>
    public static string? GetPropImageUrl(string? name) => At("images/props", name, "", ".png");
    /// <summary>The back that all cards of the edition share until they are turned.</summary>
    public static string? GetPlainBackImageUrl(bool small = false) => GetPropImageUrl($"back-{GameConfig.AppStringLower}{(small ? "_s" : "")}");
    public static string? GetProfileAvatarImageUrl(string? avatarImg) => At("images/avatars", avatarImg, "", ".png");
    public static string? GetCollectibleVfxMaskUrl(string? maskImage) => At("images/collectibles/vfx/mask", maskImage, "", ".jpg");
    public static string? GetVfxDefinitionImageSamplerUrl(string? imageSampler) => At("images/vfx/image_sampler", imageSampler, "", ".jpg");

    static string? Base(string endPoint) => GameConfig.URLForS3WithEndPoint(endPoint);

    static string? At(string endPoint, string? name, string before = "", string after = "") =>
        string.IsNullOrEmpty(name) ? null : Base(endPoint) + before + name + after;

    static string? Pack(string? name, string after) => string.IsNullOrEmpty(name) ? null : PACK_IMAGE_URL + name + after;
}
