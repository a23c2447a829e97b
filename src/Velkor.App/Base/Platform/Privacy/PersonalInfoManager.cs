using Velkor.Services;
using static Velkor.NetworkUtility;

namespace Velkor.Privacy;

/// <summary>The account's personal data, which the two older backends keep.</summary>
public sealed class PersonalInfoManager : Service<PersonalInfoManager>
{
    /// <param name="Consent">To mails with offers: "yes" or "no".</param>
    public sealed record PersonalInfo(string? Email, string? Consent, bool AgeVerification);

    /// <param name="StatusCode">200 when the address may be used.</param>
    /// <param name="Msg">Why it may not, in English.</param>
    /// <param name="Code">The backend's number for that; older ones name none.</param>
    public sealed record CheckedEmail(int StatusCode, string? StatusMsg, string? Msg, int? Code);

    /// <summary>None when it could not be had.</summary>
    public async Task<PersonalInfo?> GetPersonalInfo() => (await Ask<PersonalInfo>(Server.Morvex, HttpVerb.Get, "auth/fan/personal_info")).Data;

    public async Task<bool> PostPersonalInfo(bool acceptsMarketing, bool ageVerification) =>
        (await Ask<Response>(Server.Morvex, HttpVerb.Post, "auth/fan/personal_info",
            new { Consent = acceptsMarketing ? "yes" : "no", AgeVerification = ageVerification })).IsSuccess;

    /// <summary>Gives the account another address, which gets a mail with a link to confirm it.</summary>
    public async Task<ServiceResult> PostUpdateEmail(string email) => await Insist(() => Ask<Response>(Server.Morvex, HttpVerb.Post, "auth/fan/update_email", new { Email = email }));

    public Task<ServiceResult<CheckedEmail>> CheckEmail(string email) => Ask<CheckedEmail>(Server.Legacy, HttpVerb.Post, "fan/check_email", new { email });

    public async Task<bool> SendVerificationEmail() => (await Ask<Response>(Server.Legacy, HttpVerb.Post, "fan/send_verify", new { })).IsSuccess;
}
