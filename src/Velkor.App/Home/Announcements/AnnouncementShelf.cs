using Material.Icons;
using Velkor.Browser;
using Velkor.Profile;
using Velkor.UI;

namespace Velkor.Announcements;

/// <summary>A question on a sheet of paper, at home. One at a time: the next one lies there when it has been answered or put away.</summary>
sealed class AnnouncementShelf : Component
{
    enum Page { Front, LoveIt, HateIt }

    const float OptionHeight = 76, NarrowestOption = 250;

    SceneObject place = null!;
    AnnouncementModel? shown;
    Page page;

    public static void Build(SceneObject shelf)
    {
        var place = shelf.AddColumn(0, name: "Question");
        shelf.Add(new AnnouncementShelf { place = place });
        place.SetActive(false);
    }

    protected override void OnCreate() => this.Hear<LanguageChangedEvent>(_ => Show());

    // also each time that the person comes back
    protected override void OnEnable() => Show();

    void Show()
    {
        var asked = AnnouncementManager.GetAnnouncements().FirstOrDefault();
        var at = asked is null ? default : (Page)AnnouncementTracker.Current.GetState(asked.Id);
        place.Clear();
        (shown, page) = (asked, Enum.IsDefined(at) && (at != Page.LoveIt || CanReview) ? at : default);
        place.SetActive(asked is not null);
        if (asked is null) return;
        var sheet = place.AddPaper(PaperCut.Sheet);
        sheet.Stacked(Axis.Vertical, Space.One, new Margins(Space.OneAndHalf, Space.One, Space.OneAndHalf, Space.OneAndHalf));
        switch (asked, page)
        {
            case (RateAndReviewModel rating, Page.LoveIt):
                AddQuestion(sheet, rating.LoveItData.PageBody, Review, Dismiss, rating.LoveItData);
                break;
            case (RateAndReviewModel rating, Page.HateIt):
                AddPoll(sheet, rating.PollPageData);
                break;
            case (EmailOptInModel email, _):
                AddQuestion(sheet, email.FrontPageData.PageBody, () => Choose(true), () => Choose(false), email.FrontPageData);
                break;
            default:
                AddQuestion(sheet, asked.FrontPageData.PageBody, Enjoy, () => Turn(Page.HateIt, "negative"), asked.FrontPageData);
                break;
        }
    }

    /// <summary>The question, with the way out of it at its right: back to its first page, or away with it.</summary>
    void AddHead(SceneObject sheet, string term)
    {
        var head = sheet.AddRow(Space.One, name: "Head");
        head.Get<StackGroup>()!.Align = Point.Left;
        var question = head.AddHeadline(I2Loc.Get(term), TypeSize.Title);
        (question.MaxLines, question.SmallestFontSize) = (3, 26);
        question.Owner.Asks(0, flexibleWidth: 1);
        if (page == Page.Front) head.AddIconButton(MaterialIconKind.Close, I2Loc.Get("Home/HIDE"), Dismiss);
        else head.AddIconButton(MaterialIconKind.ArrowLeft, I2Loc.Get("Common/Back"), () => Turn(Page.Front));
    }

    void AddQuestion(SceneObject sheet, string term, Action accept, Action cancel, AnnouncementPageData words)
    {
        AddHead(sheet, term);
        var answers = sheet.AddRow(Space.One, name: "Answers");
        foreach (var (word, act) in new[] { (words.PositiveText, accept), (words.NegativeText, cancel) })
            answers.AddAction(word, act, ButtonLook.Paper).Owner.Asks(0, Space.Touch, flexibleWidth: 1);
    }

    void AddPoll(SceneObject sheet, PollPageData poll)
    {
        AddHead(sheet, poll.Body);
        var options = sheet.AddTiles("Options", NarrowestOption, OptionHeight);
        foreach (var option in poll.PollOptionData) options.AddAction(option.Text, () => SendFeedback(option), ButtonLook.Paper);
        if (CanReview) sheet.AddAction(poll.ReviewText, Review, ButtonLook.Quiet);
    }

    /// <summary>Without a place for reviews nobody is asked for one.</summary>
    static bool CanReview => GameConfig.RateAppUrl != "";

    void Enjoy()
    {
        Turn(Page.LoveIt, "positive");
        if (!CanReview) Remove();
    }

    void Turn(Page to, string? answer = null)
    {
        if (shown is null) return;
        if (answer is not null) Count($"{shown.Id}.page_0.{answer}");
        AnnouncementTracker.Current.SaveState(shown.Id, (int)to);
        Show();
    }

    static void Count(string name) => AnalyticsManager.Instance?.TrackEvent(name);

    void Review()
    {
        WebBrowserView.LaunchURL(GameConfig.RateAppUrl);
        Count("Announcements.RatedApp");
        Remove();
    }

    void SendFeedback(PollOptionData option)
    {
        Count("Announcements.FeedbackReceived");
        Count(option.SwrveKey);
        Remove();
    }

    void Dismiss()
    {
        Count("Announcements.Dismissed");
        Remove();
    }

    void Remove()
    {
        if (shown is null) return;
        AnnouncementTracker.Current.SaveVisibleState(shown.Id, true);
        Show();
    }

    void Choose(bool wantsMail)
    {
        Count($"{shown?.Id}.page_0.{(wantsMail ? "positive" : "negative")}");
        // the settings still offer the choice when this one does not arrive
        RoutineManager.Start(_ => Busy.While(() => Send(wantsMail)));
        Dismiss();
    }

    static async Task<bool> Send(bool wantsMail)
    {
        if (!await ProfileService.Instance.PostEmailOptInChoiceAsync(wantsMail)) return false;
        if (ProfileManager.Existing.Current is { } own) own.EmailOn = wantsMail;
        return await ProfileManager.Existing.RefreshCurrentProfile(pullAgainToUpdateCollectionScore: false);
    }
}
