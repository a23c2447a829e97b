using Velkor.Services.Mail;
using Velkor.UI;

namespace Velkor.Mail;

/// <summary>The person's inbox.</summary>
public sealed class MailFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Screen(Navigator.NotificationsMain, InboxScreen.Build);
        book.Popup(PopupKind.Mail, LetterPopup.Build);
        book.Count(ActivityType.Mail, static token => MailService.Instance.CountUnread(token));
    }
}
