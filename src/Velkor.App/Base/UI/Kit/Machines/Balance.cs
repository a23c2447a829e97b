namespace Velkor.UI;

/// <summary>A brass balance with two tags: it leans to the side where more lies, so that nobody needs to reckon.</summary>
public sealed class Balance : Component
{
    /// <summary>How far the tags hang from the middle.</summary>
    const float Reach = 204;

    const float Most = 7, Settles = 0.5f, WidestTag = 244, TagHeight = 74, Height = 150, ShareToDegrees = 16;
    static readonly MotionProperty<Balance, float> leaning = new(static balance => balance.lean, static (balance, lean) => balance.SetLean(lean));

    BalanceBeam beam = null!;
    SceneObject left = null!, right = null!;
    Label leftName = null!, rightName = null!, leftNumber = null!, rightNumber = null!;
    float lean;
    bool isShown;

    internal static Balance Make(SceneObject item)
    {
        var made = item.Asks(2 * Reach + WidestTag - 2 * Space.Two, Height).Add<Balance>();
        made.beam = item.New("Beam").At(Point.Top, 2 * Reach + 24, Height - 10).Add(new BalanceBeam { Reach = Reach });
        (made.left, made.leftName, made.leftNumber) = AddTag(item);
        (made.right, made.rightName, made.rightNumber) = AddTag(item);
        made.SetLean(0);
        return made;
    }

    static (SceneObject Tag, Label Name, Label Number) AddTag(SceneObject item)
    {
        var tag = item.AddPaper(PaperCut.Tag, 8).At(Point.Top, WidestTag, TagHeight);
        tag.Stacked(Axis.Horizontal, Space.Half, new Margins(Space.One, Space.One, Space.One, 2)).Align = Point.Centre;
        var name = tag.AddQuietText("").OneLine();
        name.SmallestFontSize = 18;
        // a number is never cut off
        var number = tag.AddText("", TypeSize.Title, weight: Kit.Bold);
        number.MaxLines = 1;
        return (tag, name, number);
    }

    /// <param name="degrees">By how much the left side is down.</param>
    void SetLean(float degrees)
    {
        lean = beam.Lean = degrees;
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        left.Transform.AnchoredPosition = new(-Reach * cos, -Reach * sin - BalanceBeam.Axle - 18);
        right.Transform.AnchoredPosition = new(Reach * cos, Reach * sin - BalanceBeam.Axle - 18);
    }

    /// <summary>What lies on both sides. It settles before one's eyes, but for the first time.</summary>
    public void Show((string Name, int Weight) onLeft, (string Name, int Weight) onRight)
    {
        (leftName.Text, rightName.Text) = (onLeft.Name, onRight.Name);
        (leftNumber.Text, rightNumber.Text) = (UIUtility.FormatNumber(onLeft.Weight), UIUtility.FormatNumber(onRight.Weight));
        // as wide as its words, up to where it would leave the cloth; then the words shrink
        foreach (var tag in new[] { left, right }) tag.Transform.SetSize(Math.Min(WidestTag, tag.Transform.Measure(Axis.Horizontal).Preferred), TagHeight);
        var share = (onLeft.Weight - onRight.Weight) / (float)Math.Max(1, Math.Max(onLeft.Weight, onRight.Weight));
        Owner.GetOrAdd<Motions>().Start(this, leaning, Math.Clamp(share * ShareToDegrees, -Most, Most), isShown ? Settles : 0, Kit.WantsCalm ? Easing.CubicOut : Easing.BackOut);
        isShown = true;
    }
}

public static partial class Kit
{
    /// <summary>A balance that weighs two sides against each other.</summary>
    public static Balance AddBalance(this SceneObject parent) => Balance.Make(parent.New("Balance"));
}
