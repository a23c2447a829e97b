using Material.Icons;
using Velkor.Services;

namespace Velkor.UI;

/// <summary>
/// Stands in the gap that pages leave which could not be fetched, in the part of it that is seen, and offers to try again. While the server fails or can't be
/// reached it also tries by itself.
/// </summary>
sealed class PageFailure : Component
{
    const float Height = Space.Touch + Space.Two, Width = 680;

    Label text = null!;
    Action retry = null!;
    ServiceResult? failure;
    Routine? trying;

    public static PageFailure Make(SceneObject window, Action retry)
    {
        var item = window.AddPanel("Page failure", Theme.Of(window).Raised, shadow: Space.One).At(Point.Top, Width, Height);
        item.Get<Panel>()!.CatchesPointer = true;
        item.Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf, Space.One, Space.One, Space.One));
        item.AddIcon(MaterialIconKind.CloudOffOutline);
        var made = item.Add(new PageFailure { retry = retry });
        made.text = item.AddText("", TypeSize.Small);
        made.text.Owner.Asks(200, flexibleWidth: 1);
        item.AddAction("Error/Try Again", retry).Owner.Asks(height: Space.Touch);
        return made;
    }

    /// <param name="top">Where the gap begins, measured downwards from the window's upper edge.</param>
    public void Show(ServiceResult reason, float top, float bottom)
    {
        failure = reason;
        text.Text = FailureWords.For(reason.Code).Title;
        var window = Owner.Parent!.Transform;
        var middle = (Math.Max(0, top) + Math.Min(window.Height, bottom)) / 2;
        var from = Math.Clamp(middle - Height / 2, Space.One, Math.Max(Space.One, window.Height - Height - Space.One));
        Owner.At(Point.Top, Math.Min(Width, window.Width - Space.Two), Height, 0, -from);
        Owner.SetActive(true);
    }

    protected override void OnEnable() => RestartWhileActive(ref trying, async token =>
    {
        for (var pause = ContentArea.RetryInterval; ; pause = Math.Min(pause * 2, ContentArea.LongestRetryInterval))
        {
            await Wait.RealSeconds(pause, token);
            if (failure is not null && ContentArea.MayPass(failure)) retry();
        }
    });

    public void Hide() => Owner.SetActive(false);
}
