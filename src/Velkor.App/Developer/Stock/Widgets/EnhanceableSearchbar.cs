using Material.Icons;

namespace Velkor.UI;

/// <summary>
/// A search that is only a symbol until it is needed, and then grows over the width of its place. It closes when the person leaves it empty, and forgets
/// what was searched for when it is closed.
/// </summary>
public sealed class EnhanceableSearchbar : Component
{
    public Searchbar Searchbar { get; private set; } = null!;

    /// <summary>Tells when the search opens and closes.</summary>
    public EnhanceablePanel Panel { get; private set; } = null!;

    /// <param name="title">Stands in the free place until the search grows over it.</param>
    public static EnhanceableSearchbar Make(SceneObject parent, string placeholder, string title = "")
    {
        var place = parent.New("Folding search").Asks(height: Space.Touch);
        if (title != "") place.AddTitle(title).OneLine().Owner.Fill(right: Space.Touch);
        var symbol = place.AddIconButton(MaterialIconKind.Magnify, placeholder, static () => { }, Theme.Of(parent).QuietText, 44);
        symbol.Owner.At(Point.Right, Space.Touch, Space.Touch);
        var made = place.Add<EnhanceableSearchbar>();
        made.Searchbar = Searchbar.Make(place, placeholder);
        var bar = made.Searchbar.Owner.At(Point.Right, Space.Touch, Space.Touch);

        var movement = place.Add<TransitionEnhanceable>();
        movement.AddSynchrony(place.Add(new ActiveToggleEnhanceable { ToggleObject = bar }));
        movement.AddSynchrony(place.Add(new ActiveToggleEnhanceable { ToggleObject = symbol.Owner, ActiveAtMin = true }));
        var width = place.Add(new RectTransformEnhanceable { Rect = bar.Transform });
        width.AddInput(RectProperty.Width, new EnhanceableValue(Space.Touch, 0) { MaxData = [new(place.Transform, RectProperty.Width)] });
        movement.AddSynchrony(width);
        place.Add<RectTransformEnhanceableValueReference>().ValueModified.Add(() => width.SetLevel(width.Level));
        made.Panel = place.Add(new EnhanceablePanel { Controller = movement, ToggleButton = symbol });
        made.Connect();
        return made;
    }

    void Connect()
    {
        Panel.OnMaximize.Add(() => Run(async token =>
        {
            // only what is seen can be typed into
            await Wait.Until(() => Searchbar.Owner.IsActive, token);
            Searchbar.Activate();
        }));
        Panel.OnMinimize.Add(() =>
        {
            if (Searchbar.Text != "") Searchbar.Clear();
        });
        Searchbar.OnDeselect.Add(() =>
        {
            if (Searchbar.Text == "" && !Panel.Minimized) Panel.Minimize();
        });
    }

    /// <summary>Closes at once and tells nobody.</summary>
    public void Reset()
    {
        Panel.Reset();
        Searchbar.Clear(silent: true);
    }
}
