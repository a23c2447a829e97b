using Velkor.Services;
using static Velkor.NetworkUtility;

namespace Velkor.Privacy;

/// <summary>The account's personal data, which the two older backends keep.</summary>
public sealed class PersonalInfoManager : Service<PersonalInfoManager>
{
    /// <param name="Consent">To mails with offers: "yes" or "no".</param>
    public sealed record PersonalInfo(string? Email, string? Consent, bool AgeVerification);

    /// <param name="StatusCode">200 when the address may be used.</param>
    /// <param name="Msg">Why it may not, for the person.</param>
    public sealed record CheckedEmail(int StatusCode, string? StatusMsg, string? Msg);

    /// <summary>None when it could not be had.</summary>
    public async Task<PersonalInfo?> GetPersonalInfo() => (await Ask<PersonalInfo>(Server.Morvex, HttpVerb.Get, "auth/fan/personal_info")).Data;

    public async Task<bool> PostPersonalInfo(bool acceptsMarketing, bool ageVerification) =>
        (await Ask<Response>(Server.Morvex, HttpVerb.Post, "auth/fan/personal_info",
            new { Consent = acceptsMarketing ? "yes" : "no", AgeVerification = ageVerification })).IsSuccess;

    /// <summary>Gives the account another address, which gets a mail with a link to confirm it.</summary>
    public async Task<ServiceResult> PostUpdateEmail(string email) => await Ask<Response>(Server.Morvex, HttpVerb.Post, "auth/fan/update_email", new { Email = email });

    public async Task<CheckedEmail?> CheckEmail(string email) => (await Ask<CheckedEmail>(Server.Legacy, HttpVerb.Post, "fan/check_email", new { email })).Data;

    public async Task<bool> SendVerificationEmail() => (await Ask<Response>(Server.Legacy, HttpVerb.Post, "fan/send_verify", new { })).IsSuccess;
}
