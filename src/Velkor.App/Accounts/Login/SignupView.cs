using Velkor.Authorization;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>
/// The last step to an account. Whoever comes from another service only chooses a name; an account of our own also needs an address and
/// a password.
/// </summary>
sealed partial class SignupView : Component
{
    LoginController controller = null!;
    OutsideIdentity? identity;
    FormField userName = null!;
    FormField? email, password, repeated;
    Toggle terms = null!, news = null!;
    Toggle? keepsCards;
    Button signUp = null!;
    bool isRunning;

    AuthType Method => identity?.Method ?? AuthType.Qurel;
    string Name => LoginUtils.NameOf(userName.Text);

    /// <summary>Whether somebody has typed anything yet.</summary>
    public bool HasWords => Owner.GetAllBelow<TextField>().Exists(static typed => typed.Text != "");

    public static Selectable Build(SceneObject item, LoginController controller, OutsideIdentity? identity)
    {
        var view = item.Add<SignupView>();
        (view.controller, view.identity) = (controller, identity);
        item.Get<StackGroup>()!.Spacing = Space.One;
        item.AddHeading(identity is null ? "Profiles/CREATE_ACCOUNT" : "Profiles/CHOOSE_NAME");
        view.AddFields(item);
        view.AddChoices(item);
        view.signUp = item.AddAction("Profiles/CREATE_ACCOUNT", view.SignUp, ButtonLook.Main);
        var pages = item.AddQuietText("", align: TextAlign.Centre).Localized("Profiles/TERMS_LINKS");
        pages.Owner.Add<TextLinks>().Clicked.Add(LoginForm.OpenPage);
        item.AddAction("Profiles/HAVE_ACCOUNT", () => controller.Show(ViewState.Signin), ButtonLook.Quiet);
        view.Refresh();
        AnalyticsManager.Instance?.TrackRegistrationEvent("registration.new_signup_page.viewed");
        return view.userName.Field;
    }

    void AddFields(SceneObject item)
    {
        userName = item.AddField(I2Loc.Get("Profiles/USER_NAME"), TextContent.LettersAndDigits, LoginUtils.MAX_USERNAME_LENGTH);
        userName.Hint = I2Loc.Get("Profiles/USER_NAME_HINT", $"{LoginUtils.MIN_USERNAME_LENGTH}");
        userName.Field.EditingEnded.Add(_ => Run(CheckName));
        var fields = new List<FormField> { userName };
        if (identity is null)
        {
            email = Add("Profiles/EMAIL", TextContent.Email, () => LoginUtils.CheckEmail(email!.Text.Trim()));
            password = Add("Profiles/PASSWORD", TextContent.Password, () => LoginUtils.CheckNewPassword(password!.Text));
            password.Hint = I2Loc.Get("Profiles/PASSWORD_HINT");
            repeated = Add("Profiles/REPEAT_PASSWORD", TextContent.Password, CheckRepeated);
            // the two belong together: a change of the first can be what is wrong, or what mends it
            password.Field.EditingEnded.Add(_ => CompareAgain());
            password.Field.Changed.Add(_ =>
            {
                if (repeated.Problem is not null) CompareAgain();
            });
        }
        foreach (var field in fields) field.Field.Changed.Add(_ => Refresh());
        LoginForm.Chain(SignUp, [.. fields]);

        FormField Add(string term, TextContent content, Func<string?> check)
        {
            var field = item.AddField(I2Loc.Get(term), content);
            // what is still empty is no mistake yet
            field.Field.EditingEnded.Add(_ => field.Problem = check() is { Length: > 0 } problem ? problem : null);
            fields.Add(field);
            return field;
        }
    }

    void AddChoices(SceneObject item)
    {
        terms = item.AddSwitch(I2Loc.Get("Profiles/ACCEPT_TERMS"), false, _ => Refresh());
        news = item.AddSwitch(I2Loc.Get("Profiles/NEWS_BY_EMAIL"), ProfileManager.Instance?.Current?.EmailOn == true, static _ => { });
        // where somebody else was here last, the cards are hardly those of whoever comes now
        if (AuthorizationManager.HasGuestLeft && ProfileManager.Instance?.Current is null)
            keepsCards = item.AddSwitch(I2Loc.Get("Profiles/KEEP_GUESTS_CARDS"), !AuthorizationManager.HasMemberLeft, static _ => { });
    }

    void CompareAgain() => repeated!.Problem = CheckRepeated() is { Length: > 0 } problem ? problem : null;

    string? CheckRepeated() =>
        repeated!.Text == "" ? "" : repeated.Text == password!.Text ? null : I2Loc.Get("Profiles/PASSWORDS_DO_NOT_MATCH");

    /// <summary>Tells early when a name is taken. An answer about a name that has been changed since says nothing.</summary>
    async Task CheckName(CancellationToken token)
    {
        var asked = Name;
        if (AuthorizationManager.Existing.MayBeOwn(asked)) return;
        var problem = await LoginUtils.CheckAvailability(asked);
        if (token.IsCancellationRequested || asked != Name || problem is null or "") return;
        userName.Problem = problem;
        Refresh();
    }

    IEnumerable<(FormField Field, string? Problem)> CheckAll()
    {
        yield return (userName, LoginUtils.CheckNewUsername(Name) ?? userName.Problem);
        if (identity is not null) yield break;
        yield return (email!, LoginUtils.CheckEmail(email!.Text.Trim()));
        yield return (password!, LoginUtils.CheckNewPassword(password!.Text));
        yield return (repeated!, CheckRepeated());
    }

    void Refresh() => signUp.Interactable = terms.IsOn && CheckAll().All(check => check.Problem is null);
}
