using System.Numerics;
using Velkor.Engine.Text;

namespace Velkor.UI;

public sealed partial class BinderPages
{
    /// <summary>One leaf: its paper with the divider, and the page that is filled.</summary>
    sealed class Leaf
    {
        public static readonly MotionProperty<SceneObject, float> Along = new(
            static item => item.Transform.AnchoredPosition.X / Math.Max(1, item.Transform.Width), static (item, share) => Shift(item, share));

        readonly Paper paper;
        readonly SceneObject tab;
        readonly Label name;
        readonly Panel chip;
        (float, float, float)? divider;

        public Leaf(SceneObject area, Action<SceneObject> build)
        {
            Owner = area.New("Leaf").Fill();
            var whole = Owner.New("Whole").Fill(0, 0, Edge).Themed(Theme.Paper);
            paper = whole.AddDrawnOnce().New("Paper").Fill().Add(new Paper { Cut = PaperCut.Sheet, Color = Theme.Paper.Background });
            tab = whole.New("Tab");
            var words = tab.AddRow(Space.One, new Margins(Space.Half, 4, Space.Half, 0), "Words").Fill();
            words.Get<StackGroup>()!.Align = Point.Centre;
            chip = words.New("Chip").Asks(28, 39).Add(new Panel { Radius = 5, LineColor = Theme.Paper.Text.WithAlpha(0.35f), LineWidth = 1.5f });
            name = words.AddTitle("", TypeSize.Title, TextAlign.Centre).OneLine();
            name.SmallestFontSize = TypeSize.Small;
            Frame = tab.New("Focus").Fill(Space.Half, Space.Half, Space.Half, 4);
            Frame.Add(new Panel { Color = Color.Clear, LineColor = Theme.Paper.Text, LineWidth = 4, Radius = Space.SmallCorner });
            Frame.SetActive(false);
            Page = whole.New("Page").Fill(0, PreviewScrollbar.Height);
            Page.Add(new Mask { Radius = Space.Corner });
            build(Page);
        }

        public SceneObject Owner { get; }
        public SceneObject Page { get; }

        /// <summary>Seen around the open divider while keys turn the leaves.</summary>
        public SceneObject Frame { get; }

        /// <param name="share">How far it has been moved, in widths.</param>
        public void Place(float share)
        {
            Owner.Get<Motions>()?.Finish();
            Shift(Owner, share);
        }

        static void Shift(SceneObject item, float share) => item.Transform.AnchoredPosition = new Vector2(share * item.Transform.Width, 0);

        /// <summary>Whether the leaf's own divider is seen.</summary>
        public bool ShowsTab
        {
            set
            {
                // without it the others are still seen above the sheet
                paper.Divider = value || divider is not var (from, _, height) ? divider : (from, 0, height);
                tab.SetActive(value);
            }
        }

        public void Lay(PreviewScrollbar.NodeData? data, float from, float width)
        {
            divider = data is null ? null : (from, width, PreviewScrollbar.Height);
            ShowsTab = data is not null;
            tab.At(Point.TopLeft, width, PreviewScrollbar.Height, from);
            name.Text = data?.Name ?? "";
            var color = data?.GetColor();
            chip.Owner.SetActive(color is not null);
            if (color is { } own) (chip.Color, chip.LowerColor) = (Color.Lerp(own, Color.White, 0.25f), own);
        }
    }
}
