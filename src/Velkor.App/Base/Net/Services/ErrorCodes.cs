namespace Velkor.Services;

/// <summary>The numbers of the backend's errors.</summary>
public static class ErrorCodes
{
    public const int OK = 200;
    public const int BAD_REQUEST = 400;
    public const int MAINTENANCE_OR_UPDATE = 401;
    public const int FORBIDDEN = 403;
    public const int NOT_FOUND = 404;
    public const int TOO_MANY_REQUESTS = 429;
    public const int INTERNAL_SERVER_ERROR = 500;
    public const int SERVICE_UNAVAILABLE = 503;
    public const int INSUFFICIENT_STORAGE = 507;

    public const int CURRENCY = 10000;
    public const int GUEST_GATED_CAMPAIGN = 10018;
    public const int MODEL_VALIDATION = 10001;
    public const int NOT_IMPLEMENTED = 10002;
    public const int UKNOWN_STREAM_ID = 10003;
    public const int JWT_EXPIRED = 10004;
    public const int NOT_FOUND_IN_DATABASE = 10005;
    public const int REFRESH_JWT_EXPIRED = 10006;
    public const int MAINTENANCE_MODE = 10007;
    public const int PACK_SOLD_OUT = 10008;
    public const int NOT_ENOUGH_PACK_INSTANCES = 10009;
    public const int NOT_ENOUGH_CARD_INSTANCES = 10010;
    public const int NOT_ENOUGH_CURRENCY = 10011;
    public const int MISSING_FIELD = 10012;
    public const int FORCE_UPDATE = 10013;

    public const int PROFILE_UNABLE_TO_TRADE = 12001;
    public const int PROFILE_UNABLE_TO_COMMENT = 12002;
    public const int PROFILE_DOESNT_OWN_COLLECTIBLE_DEFINITIONS = 12003;
    public const int PROFILE_DOESNT_OWN_COLLECTIBLE_INSTANCES = 12004;
    public const int TRADE_CANCELED = 12005;
    public const int TRADE_EXPIRED = 12006;
    public const int TRADE_DECLINED = 12007;
    public const int TRADE_VOIDED = 12008;
    public const int TRADE_NOT_FOUND = 12009;
    public const int PROFILE_NOT_FOUND = 12010;
    public const int TRADING_DISABLED = 12011;
    public const int INAPPROPRIATE_COMMENT = 12012;
    public const int COMMENT_TOO_LONG = 12013;
    public const int PARTNER_UNABLE_TO_TRADE = 12014;
    public const int PARTNER_BLOCKED_YOU = 12015;
    public const int YOU_BLOCKED_PARTNER = 12016;
    public const int PROFILE_DOESNT_OWN_COLLECTIBLE_BECAUSE_LOCKS = 12017;
    public const int PARTNER_DOESNT_OWN_COLLECTIBLE_BECAUSE_LOCKS = 12018;

    // a claim and a post share a number: each is known by its call
    public const int MINIGAMES_CLAIMABLE_PERIOD_EXCEPTION = 13301;
    public const int POST_TOO_LONG = 13301;
    public const int POST_INAPPROPRIATE = 13302;
    public const int POST_HAS_TOO_MANY_CARDS = 13303;
    public const int ALREADY_DONE = 13304;
    public const int DISPENSARY_MYSTERY_BOX_CLAIM_CANNOT_CLAIM_YET = 13400;
    public const int ARCADE_PLAY_NOT_ENOUGH_RESOURCES = 13500;
    public const int MISSIONS_CLAIM_NO_OBJECTS_FOUND = 13600;
    public const int CLAIM_WIDGET_FAILED = 13800;
    public const int CLAIM_WIDGET_ALREADY_CLAIMED = 13801;

    public const int INVALID_AUTH_TYPE = 13900;
    public const int BLOCKED_DEVICE = 13901;
    public const int BLOCKED_EMAIL = 13902;
    public const int MISSING_AGE_VERIFICATION = 13903;
    public const int AUTH_IN_USE = 13904;
    public const int USERNAME_TAKEN = 13905;
    public const int INVALID_USERNAME = 13906;
    public const int PROFANITY = 13907;
    public const int INVALID_EMAIL_FORMAT = 13908;
    public const int PASSWORD_WHITESPACE = 13909;
    public const int PASSWORD_NUMBER = 13910;
    public const int PASSWORD_LOWER = 13911;
    public const int PASSWORD_UPPER = 13912;
    public const int PASSWORD_LENGTH = 13913;
    public const int NO_USER_FOR_CREDENTIALS = 13914;
    public const int INVALID_CREDENTIALS = 13915;
    public const int EXTERNAL_AUTH_ERROR = 13916;

    public const int COOLDOWN_EXCEPTION = 14001;
    public const int FEED_REPLY_ERROR = 14002;
    public const int FEED_DELETE_ERROR = 14004;
    public const int NO_FEED_FOUND_FOR_SOURCE_ID = 14005;
    public const int WRITTEN_ENOUGH = 14006;
}
