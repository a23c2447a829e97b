using Velkor.Notifications;
using Velkor.Packs;
using Velkor.Redemption;
using Velkor.Services.Mail;
using Velkor.Services.Packs;
using Velkor.UI;

namespace Velkor.Mail;

/// <summary>Letters as they came, or slit open. What nobody has opened yet lies on top.</summary>
sealed class InboxScreen : Component
{
    const float LetterHeight = 164, PacksHeight = 190;

    static readonly Color packsColor = Color.Parse("#8C3350");

    ContentArea area = null!;

    public static void Build(SceneObject screen)
    {
        var made = screen.Add<InboxScreen>();
        made.area = ContentArea.Page(screen, MailService.Instance.Find, made.Fill, static inbox => Left(inbox) is { Letters.Count: 0, Packs.Count: 0 });
        made.area.FillEmpty = static page => page.AddWaiting(LetterHeight, I2Loc.Get("Mail/EMPTY"), "").AddEnvelope(isOpened: true).Owner.At(Point.Centre, 2.4f * LetterHeight, LetterHeight);
    }

    // a letter may come while somebody looks, and one may go, also after they have gone on
    protected override void OnCreate() => this.Hear<ActivityChangedEvent>(changed =>
    {
        if (changed.Type == ActivityType.Mail) area.RenewTaken();
    });

    /// <summary>An answer without what was taken since it came.</summary>
    static Inbox Left(Inbox inbox) => inbox with
    {
        Packs = [.. inbox.Packs.Where(static pack => !PacksService.IsOpened(pack))],
        Letters = [.. UnseenLetters.All.Concat(inbox.Letters.Where(static letter => !RewardClaim.IsTaken(UnseenLetters.PressOf(letter.Id)))).DistinctBy(static letter => letter.Id)],
    };

    void Fill(SceneObject page, Inbox inbox)
    {
        inbox = Left(inbox);
        if (inbox.Packs.Count > 0) AddPacks(page, inbox);
        foreach (var (index, letter) in inbox.Letters.Index()) AddLetter(page, letter, index % 2 == 0 ? -0.45f : 0.4f);
    }

    void AddPacks(SceneObject page, Inbox inbox)
    {
        var tile = page.AddTile("Packs", packsColor).Asks(height: PacksHeight);
        var pictures = inbox.Packs.Select(pack => URLs.GetThumbnailPackImageUrl(inbox.Kinds.GetValueOrDefault(pack.PackId ?? "")?.Image)).Take(2).ToList();
        for (var i = pictures.Count - 1; i >= 0; i--) tile.AddThing(pictures[i], 142, 213, Point.Right, -28 - i * 92, 16 + i * 4, i == 0 ? 7 : -10, 16);
        var title = tile.AddHeadline(I2Loc.GetPlural("Packs/WAITING", inbox.Packs.Count), 42);
        (title.SmallestFontSize, title.MaxLines) = (26, 1);
        title.Owner.Top(60, 18, 28, 300);
        tile.AddAction("Common/Claim", () => Open(inbox.Packs), ButtonLook.Main).Owner.At(Point.BottomLeft, 230, 88, 24, 18);
    }

    void AddLetter(SceneObject page, MailInstance letter, float turn)
    {
        var envelope = page.AddEnvelope(letter.IsOpened).Owner.Asks(height: LetterHeight);
        envelope.Transform.EulerDegrees = new(0, 0, turn);
        var words = envelope.AddColumn(4, name: "Words").Fill(28, 30, 170, 16);
        words.Get<StackGroup>()!.Align = Point.Left;
        words.AddText(letter.MailDefinition?.Title ?? "", 32, weight: letter.IsOpened ? Kit.Regular : Kit.Bold).OneLine();
        words.AddQuietText(letter.MailDefinition?.Message ?? "").OneLine();
        words.AddQuietText(UIUtility.GetTimestamp(letter.CreatedAt)).OneLine();
        if (letter.IsOpened) envelope.AddThing(URLs.GetPropImageUrl("letter"), 108, 108, Point.Right, -30, -4, -4, 3);
        else envelope.AddThing(URLs.GetPropImageUrl("mail"), 116, 116, Point.Right, -28, -6, 7, 6);
        if (letter.MailDefinition?.Redeemable is not null) envelope.AddThing(URLs.GetPropImageUrl("parcel"), 62, 62, Point.TopRight, -8, 14, 8, 6);
        envelope.Pressable(() => Read(letter)).Label = letter.MailDefinition?.Title ?? "";
    }

    // the person may go on to another screen from within
    void Open(IReadOnlyList<PackInstanceModel> packs) => RoutineManager.Start(async _ =>
    {
        var granted = new RedemptionResponseData { PackInstanceIds = packs.Take(WaitingPacks.MostAtOnce).ToDictionary(static pack => pack.Id, static pack => pack.PackId ?? "") };
        await RedemptionAcquisitionHelper.Acquire(granted);
        area.RenewTaken();
    });

    void Read(MailInstance letter) => RoutineManager.Start(async _ =>
    {
        var opening = letter.IsOpened ? null : MailService.Instance.Open(letter.Id);
        var popup = PopupManager.Instance?.Open<LetterPopup>(PopupKind.Mail, popup => popup.Show(letter));
        if (popup is null) return;
        // what has called them to it is over
        ToasterManager.Instance?.Dismiss("inbox");
        var end = await popup.Ended;
        // otherwise the envelope would still be closed
        if (opening is not null && (await (end == PopupEnd.Confirmed ? Busy.While(() => opening) : opening)).IsSuccess) Tell();
        if (end != PopupEnd.Confirmed) return;
        if (letter.MailDefinition?.Redeemable is null)
        {
            await Delete(letter);
            return;
        }
        var gift = UnseenLetters.PressOf(letter.Id);
        UnseenLetters.Keep(letter);
        if (await RewardClaim.Take(gift, press => MailService.Instance.Claim(letter.Id, press), static answer => answer.RedemptionResponse) is not null) AnalyticsManager.Instance?.TrackEvent("Mail.Claim");
        UnseenLetters.Tidy();
        // whoever has taken it elsewhere sees that it is gone
        if (!RewardClaim.IsLost(gift)) Tell();
    });

    async Task Delete(MailInstance letter)
    {
        var question = PopupManager.Instance?.Instantiate(I2Loc.Get("Common/CONFIRM_MAIL_DELETION_BODY"), I2Loc.Get("Common/DELETE"), I2Loc.Get("Common/DELETE"), I2Loc.Get("Common/Cancel"));
        if (question is null || await question.Ended != PopupEnd.Confirmed)
        {
            Read(letter with { Status = "opened" });
            return;
        }
        var result = await Busy.While(() => MailService.Instance.Delete(letter.Id));
        if (result.IsSuccess) Tell();
        else PopupManager.Instance?.DisplayServerErrorPopup(result);
    }

    static void Tell() => GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Mail));
}
