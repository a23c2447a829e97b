using System.Text.RegularExpressions;
using Velkor.Engine.Text;
using Velkor.Services.Authorization;

namespace Velkor.Login;

/// <summary>Plays the person's mail program, for the mails of a server that sends no real ones.</summary>
static partial class StandInMailbox
{
    public static bool IsNeeded => ConfigManager.Get(ConfigSection.API, "HasOutbox", false);

    [GeneratedRegex(@"https://\S+")]
    private static partial Regex Link { get; }

    /// <summary>Shows the last mail. Answers whether the person has opened the link in it.</summary>
    public static async Task<bool> Read()
    {
        var mail = await Busy.While(AuthorizationService.Instance.FetchMail);
        if (!mail.HasData)
        {
            PopupManager.Instance?.DisplayServerErrorPopup(mail);
            return false;
        }
        // the button has the link: its letters and digits are nothing to read
        var (subject, text) = (RichText.Escape(mail.Data.Subject), RichText.Escape(Link.Replace(mail.Data.Text, "").Trim()));
        var popup = PopupManager.Instance?.Instantiate(text, subject, I2Loc.Get("Profiles/OPEN_LINK"), I2Loc.Get("Common/Cancel"));
        if (popup is null || await popup.Ended != PopupEnd.Confirmed) return false;
        var request = WebRequest.Get(Link.Match(mail.Data.Text).Value);
        await Busy.While(async () =>
        {
            await request.Send();
            return request.Error;
        });
        return request.Error == "";
    }
}
