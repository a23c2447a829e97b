using Velkor.Home;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Profile;

/// <summary>How many of something somebody has, below the thing itself. A press leads there.</summary>
public sealed class ProfileNumber : Component
{
    const float ThingSize = 104, Height = 216;

    Label number = null!, name = null!;
    string term = "", termOfOne = "";
    Routine? counting;

    /// <param name="place">The cell that a page gave for it.</param>
    /// <param name="termOfOne">What a single one is called.</param>
    /// <param name="thing">The name of its picture, as <see cref="URLs.GetPropImageUrl"/> knows it.</param>
    public static ProfileNumber Make(SceneObject place, string term, string termOfOne, string thing, Action open)
    {
        var cell = place.AddPanel(term, Theme.Of(place).Raised, Space.SmallCorner).Fill();
        place.Asks(0, Height, flexibleWidth: 1);
        cell.AddThing(URLs.GetPropImageUrl(thing), ThingSize, ThingSize, Point.Top, 0, -Space.Half, above: 5);
        var words = cell.New("Words").Bottom(96, Space.Half);
        words.Stacked(Axis.Vertical, 0).Align = Point.Centre;
        var made = cell.Add<ProfileNumber>();
        made.number = words.AddText("–", TypeSize.Title, align: Engine.Text.TextAlign.Centre, weight: Kit.Bold).OneLine();
        (made.term, made.termOfOne) = (term, termOfOne);
        made.name = words.AddQuietText("", align: Engine.Text.TextAlign.Centre).OneLine().Localized(term);
        (made.number.SmallestFontSize, made.name.SmallestFontSize) = (TypeSize.Small, 18);
        cell.Pressable(open).Colors = Kit.SeenWhenTouched;
        cell.Get<FocusRing>()!.Corner = Space.SmallCorner;
        return made;
    }

    public void Show(int count)
    {
        number.Text = UIUtility.FormatRoundedNumber(count);
        name.Localized(count == 1 ? termOfOne : term);
    }

    /// <summary>Shows what has to be asked for. What was known stays while there is no answer.</summary>
    public void Ask(Func<CancellationToken, Task<ServiceResult<int>>> ask) => Restart(ref counting, async token => Show(await Patience.Ask(() => ask(token), token)));
}
