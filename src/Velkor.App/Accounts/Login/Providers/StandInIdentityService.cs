namespace Velkor.Login;

/// <summary>
/// Plays a service that vouches for people, since none of them can be reached from here. The person chooses who they are, or that it goes
/// wrong; the local backend believes what is signed with its key.
/// </summary>
/// <param name="isSilentOnCancel">Some services do not tell a change of mind from a failure.</param>
sealed class StandInIdentityService(AuthType method, bool isSilentOnCancel) : IIdentityService
{
    static readonly (string Name, string? Email)[] people =
        [("Robin Hale", "robin@example.com"), ("Sam Ortega", "sam@example.com"), ("Mika Lund", null)];

    public async Task<(OutsideIdentity? Identity, string? Problem)> SignIn()
    {
        var failure = I2Loc.Get("Profiles/UNABLE_TO_COMPLETE_PROCESS");
        (OutsideIdentity?, string?) answer = (null, isSilentOnCancel ? null : failure);
        // the last one stands on top
        List<PopupButtonData> buttons =
        [
            new(I2Loc.Get("Common/Cancel"), null, PopupButtonData.Style.Muted, TriggerOnBack: true),
            new(I2Loc.Get("Profiles/STAND_IN_FAIL"), () => answer = (null, failure), PopupButtonData.Style.Muted),
            .. people.Select((person, number) => new PopupButtonData(NameOf(person), () => answer = (Identify(number), null))).Reverse(),
        ];
        var text = I2Loc.Get("Profiles/STAND_IN_TEXT", method.ToString());
        var popup = PopupManager.Instance?.ShowConfigurablePopup(new(method.ToString(), text, null, buttons));
        if (popup is not null) await popup.Ended;
        return answer;
    }

    static string NameOf((string Name, string? Email) person) =>
        person.Email is null ? I2Loc.Get("Profiles/STAND_IN_NO_EMAIL", person.Name) : person.Name;

    OutsideIdentity Identify(int number)
    {
        var id = $"{1001 + number}";
        return new(method, id, NetworkUtility.GenerateSignature(method.ToString().ToLowerInvariant(), ":", id), people[number].Email);
    }
}
