using System.Numerics;
using Material.Icons;

namespace Velkor.UI;

/// <summary>A hand of cards, face down, which opens as its parameter "progress" goes from 0 to 1.</summary>
public static class CardFan
{
    const int Cards = 5;
    static readonly Color gold = Color.Parse("#F0BE55");

    public static SceneObject Make(SceneObject parent, float opened = 1)
    {
        var theme = Theme.Current;
        var fan = parent.New("Fan").At(Point.Centre, 300, 420);
        var clip = new MotionClip(1);
        for (var i = 0; i < Cards; i++)
        {
            var side = i - (Cards - 1) / 2f;
            var card = fan.AddPanel($"Card {i}", theme.CardBack, 24, 10).At(Point.Centre, 240, 336);
            var panel = card.Get<Panel>()!;
            panel.LowerColor = Color.Lerp(panel.Color, theme.Background, 0.5f);
            (panel.LineColor, panel.LineWidth) = (Theme.Paper.Background, 9);
            card.AddIcon(MaterialIconKind.StarFourPoints, 110, gold).Owner.At(Point.Centre, 110, 110);
            card.Transform.Pivot = new Vector2(0.5f, -0.4f);
            card.Transform.AnchoredPosition = new Vector2(0, -302);
            clip.Move(card.Name, MotionProperty.Turn, new Curve<Vector3>(new Vector3(0, 0, -3 * side)).To(new Vector3(0, 0, -13 * side), at: 1, Easing.SineInOut));
        }
        var animator = fan.Add<Animator>();
        animator.Graph = new AnimatorGraph().AddFloat("progress", opened).Add(new AnimatorState("Fan", clip) { Progress = "progress" });
        return fan;
    }
}
