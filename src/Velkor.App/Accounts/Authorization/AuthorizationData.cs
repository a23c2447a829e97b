using System.Text.Json.Serialization;

namespace Velkor.Services.Authorization;

/// <summary>The ways to sign in, as the backend names them.</summary>
public static class AuthConstants
{
    /// <summary>An account of our own, with a name and a password.</summary>
    public const string QurelAuth = "qurel";
    public const string FBAuth = "facebook";
    public const string GoogleAuth = "google";
    public const string AppleAuth = "apple";
}

/// <summary>A pair of tokens and whose they are.</summary>
public sealed record JwtData : ICredentials
{
    public string? ProfileId { get; init; }
    public string? Jwt { get; init; }

    [JsonPropertyName("refresh_jwt")]
    public string? JwtRefreshToken { get; init; }

    // the log shows this text, which must not give the tokens away
    public override string ToString() => $"ProfileId={ProfileId}";
}

public sealed record VorsaneLoginRequest
{
    /// <summary>The name that was typed, or the person's id at the other service.</summary>
    public string? Identifier { get; init; }
    public string? AuthType { get; init; }

    /// <summary>The password, or the token that the other service has issued.</summary>
    public string? Access { get; init; }
    public string? DeviceLang { get; init; }
    public string? AppLang { get; init; }
}

public record VorsaneRegisterUserRequest
{
    [JsonPropertyName("user_name")]
    public string? Username { get; init; }
    public string? AuthType { get; init; }
    public string? Access { get; init; }
    public string? DeviceLang { get; init; }
    public string? AppLang { get; init; }
    public string? Email { get; init; }

    /// <summary>The guest who becomes a member and keeps everything.</summary>
    public string? ProfileId { get; init; }

    /// <summary>The person has confirmed their age and the terms.</summary>
    public bool AgeVerification { get; init; }
}

public sealed record VorsaneRegisterOutsideUserRequest : VorsaneRegisterUserRequest
{
    public string? AccessToken { get; init; }
}

public sealed record RefreshJwtRequest(string RefreshToken, bool OnlyGuest);

public sealed record ValidateUsernameRequest([property: JsonPropertyName("user_name")] string Username);

/// <summary>The route expects the address under the name of the user name.</summary>
public sealed record ValidateEmailRequest([property: JsonPropertyName("user_name")] string Email);

public sealed record ValidateResponse([property: JsonPropertyName("valid")] bool IsValid);

public record UserExistsRequest(string AuthType, string Identifier);

public sealed record UserExistsWithAccessRequest(string AuthType, string Identifier, string Access)
    : UserExistsRequest(AuthType, Identifier);

public sealed record UserExistsResponse([property: JsonPropertyName("exists")] bool UserExists, string? UserName);

public sealed record MailData(string Subject, string Text);
