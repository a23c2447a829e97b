using Velkor.Engine.Text;
using Velkor.Packs;
using Velkor.UI;

namespace Velkor.Crafting;

/// <summary>A craft on the workbench: a plate with a hollow for each card, what comes out of it, and the one thing to do with it.</summary>
sealed class CraftPlate
{
    public const float Height = 236;
    const float Side = 24, Large = 92, Small = 46, Gap = 8;
    const int MostLarge = 4, MostSmall = 8;

    readonly SceneObject place;
    readonly Craft craft;
    readonly CraftingScreen bench;

    /// <param name="isFirst">Whether it is the first that can be fetched.</param>
    public static void Add(SceneObject page, Craft craft, bool isExpired, bool isFirst, IReadOnlyDictionary<string, PackDefinitionModel> packs, CraftingScreen bench) =>
        _ = new CraftPlate(page, craft, isExpired, isFirst, packs, bench);

    CraftPlate(SceneObject page, Craft craft, bool isExpired, bool isFirst, IReadOnlyDictionary<string, PackDefinitionModel> packs, CraftingScreen bench)
    {
        (this.craft, this.bench) = (craft, bench);
        var steel = page.AddSteel(craft.IsCrafting ? 1 : craft.IsClaimable ? 0.25f : 0);
        steel.IsLocked = craft.IsLocked;
        place = steel.Place;
        place.Name = craft.Id;
        place.Pressable(() => bench.Explain(craft), offAlpha: 1).Label = craft.Name;
        var hollowsEnd = AddHollows(place, craft, craft.IsCrafting ? 1 : 0);
        AddWords();
        CraftResult.Add(place.New("Result").Laid(Point.TopRight, 118, 118 * CardPlace.Shape, -64, 24, 5), craft, packs);
        AddState(hollowsEnd, isExpired, isFirst);
    }

    /// <returns>Where they end.</returns>
    static float AddHollows(SceneObject place, Craft craft, float heat)
    {
        var isLarge = craft.Required <= MostLarge;
        var (count, width) = isLarge ? (craft.Required, Large) : (Math.Min(craft.Required, MostSmall), Small);
        var inRow = isLarge ? count : (count + 1) / 2;
        for (var i = 0; i < count; i++)
        {
            var hollow = place.AddHollow(width);
            hollow.Heat = heat;
            hollow.Owner.At(Point.TopLeft, width, width * CardPlace.Shape, Side + i % inRow * (width + Gap), -22 - i / inRow * (width * CardPlace.Shape + Gap));
            if (craft.IsLocked && i == count / 2 && isLarge) hollow.Owner.AddThing(URLs.GetPropImageUrl("lock"), 84, 84, Point.Centre, above: 6);
        }
        return Side + inRow * (width + Gap);
    }

    void AddWords()
    {
        var words = place.AddRow(Space.One, name: "Words").At(Point.BottomLeft, craft.IsCrafting ? 366 : 426, 54, Side, 12);
        words.Get<StackGroup>()!.Align = Point.Left;
        var name = words.AddHeadline(craft.Name, 34).OneLine();
        name.SmallestFontSize = 22;
        words.AddText(CraftWords.Remark(craft), TypeSize.Small).OneLine().SmallestFontSize = 18;
    }

    void AddState(float hollowsEnd, bool isExpired, bool isFirst)
    {
        if (craft.IsLocked)
        {
            if (craft.Parent is not { } parent) return;
            var first = place.AddNote(I2Loc.Get("Crafting/FIRST", parent.Name), PaperCut.Plain, TypeSize.Small);
            first.SmallestFontSize = 16;
            AtRight(first.Owner.Parent!, 240, 62);
        }
        else if (craft.IsClaimable) AtRight(place.AddAction("Awards/CLAIM", () => bench.Claim(craft), isFirst ? ButtonLook.Main : ButtonLook.Paper).Owner, 210, 88);
        else if (craft.IsCrafting) AddRunning(hollowsEnd);
        else if (craft.CanStart && !isExpired) AtRight(place.AddAction("Crafting/CRAFT", () => bench.Start(craft), ButtonLook.Paper).Owner, 210, 88);
        else
        {
            var count = place.AddHeadline($"{craft.Owned} / {craft.Required}", 42, align: TextAlign.Right).OneLine();
            AtRight(count.Owner, 210, 54);
        }
    }

    void AddRunning(float hollowsEnd)
    {
        var time = place.AddNote("", size: TypeSize.Small);
        time.SmallestFontSize = 18;
        // where there is no room beside them it lies on the hollows
        time.Owner.Parent!.At(Point.TopLeft, 250, 60, hollowsEnd > 250 ? Side + 20 : hollowsEnd + Space.Half, -62);
        time.Owner.Add<TimerView>().StartTimer(craft.EndsAt!.Value, I2Loc.Get("Crafting/COLLECT_IN"), completedCb: bench.OnReady);
        if (craft.SkipCost is not { } gems) return;
        var button = place.AddPaper();
        button.Stacked(Axis.Horizontal, Space.One, new Margins(Space.One, 0)).Align = Point.Centre;
        var words = button.AddText("", weight: Kit.Bold).OneLine().Localized("Crafting/FINISH_NOW");
        words.SmallestFontSize = 18;
        button.AddCost("gem", $"{gems}");
        button.Pressable(() => bench.Skip(craft)).Label = I2Loc.Get("Crafting/FINISH_NOW");
        AtRight(button, 270, 88);
    }

    static void AtRight(SceneObject item, float width, float height) => item.At(Point.BottomRight, width, height, -18, 14);
}
