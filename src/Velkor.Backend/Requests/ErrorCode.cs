namespace Velkor.Backend.Requests;

/// <summary>The numbers by which clients tell refusals apart.</summary>
internal enum ErrorCode
{
    BadRequest = 400,
    Forbidden = 403,
    TooLarge = 413,
    TooManyRequests = 429,
    InternalError = 500,
    NoRoomLeft = 507,

    Currency = 10000,
    ModelValidation = 10001,
    NotImplemented = 10002,
    TokenExpired = 10004,
    NotFoundInDatabase = 10005,
    RefreshTokenExpired = 10006,
    Maintenance = 10007,
    MissingField = 10012,
    ForcedUpdate = 10013,

    InvalidAuthType = 13900,
    BlockedDevice = 13901,
    BlockedEmail = 13902,
    MissingAgeVerification = 13903,
    AuthInUse = 13904,
    UserNameTaken = 13905,
    InvalidUserName = 13906,
    Profanity = 13907,
    InvalidEmailFormat = 13908,
    PasswordWhitespace = 13909,
    PasswordNumber = 13910,
    PasswordLower = 13911,
    PasswordUpper = 13912,
    PasswordLength = 13913,
    NoUserForCredentials = 13914,
    InvalidCredentials = 13915,
    ExternalAuthError = 13916,
}
