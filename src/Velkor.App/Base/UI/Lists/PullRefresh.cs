using Material.Icons;

namespace Velkor.UI;

/// <summary>Fetches a list anew when it is pulled beyond its top, or beyond its end, and let go there. A ring fills until that is far enough.</summary>
sealed class PullRefresh : Component
{
    /// <summary>How far the content must have followed the finger.</summary>
    const float Way = 110;
    const float Size = 72;

    ScrollView view = null!;
    Action refresh = null!;
    Arc ring = null!;
    VectorIcon arrow = null!;
    bool isFarEnough, isAtEnd;

    /// <summary>For what grows at its end.</summary>
    public static void AddAtEnd(ScrollView view, Action refresh) => Add(view, refresh, isAtEnd: true);

    public static void Add(ScrollView view, Action refresh, bool isAtEnd = false)
    {
        var sign = view.Owner.AddPanel("Pull", Theme.Of(view.Owner).Raised, Size / 2, Space.Half).At(isAtEnd ? Point.Bottom : Point.Top, Size, Size);
        var made = sign.Parent!.Add<PullRefresh>();
        (made.view, made.refresh, made.isAtEnd) = (view, refresh, isAtEnd);
        made.arrow = sign.AddIcon(MaterialIconKind.Refresh, 40);
        made.arrow.Owner.At(Point.Centre, 40, 40);
        made.ring = sign.New("Ring").Fill(4, 4, 4, 4).Add(new Arc { Width = 5, Color = Theme.Of(sign).AccentLine });
        sign.SetActive(false);
        view.Changed.Add(_ => made.Follow());
    }

    void Follow()
    {
        var pulled = Math.Max(0, isAtEnd ? view.DistanceFromTop - Math.Max(0, view.Hidden(Axis.Vertical)) : -view.DistanceFromTop);
        var sign = ring.Owner.Parent!;
        if (view.IsDragging)
        {
            isFarEnough = pulled >= Way;
            ring.Sweep = 360 * Math.Min(1, pulled / Way);
            arrow.Owner.Transform.EulerDegrees = new(0, 0, -ring.Sweep);
        }
        else if (isFarEnough)
        {
            isFarEnough = false;
            refresh();
        }
        sign.SetActive(pulled > 1 && view.IsDragging);
        sign.Transform.AnchoredPosition = new(0, (isAtEnd ? 1 : -1) * (pulled - Size) / 2);
    }

    protected override void OnDisable() => isFarEnough = false;
}

/// <summary>Lets people pull a list for the latest news if it is in a <see cref="ContentArea"/>, however late it was made.</summary>
sealed class Pullable : Component
{
    protected override void OnStart()
    {
        if (Owner.GetAbove<ContentArea>() is { } area) PullRefresh.Add(Owner.Get<ScrollView>()!, area.Refresh);
    }
}
