using System.Numerics;
using Velkor.Collectibles;
using Velkor.Device;
using Velkor.Engine.Text;
using Velkor.SetCollection;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>
/// A version of a set is complete: all cards of it stand as a horseshoe and hold the ends of a gold band. The one that was just won comes last and
/// closes the ring; what it was all for rises in the middle.
/// </summary>
sealed class CompleteStep : CelebrationStep
{
    const int MostCards = 24, MostOfSet = 200;
    const float ClosesIn = 0.35f;

    static readonly Color gold = Color.Parse("#FFA62E");

    readonly List<(VariantProgressModel Model, List<CollectibleModel> Cards)> complete = [];

    public required SetProgressTracker SetTracker { get; init; }
    public required IReadOnlyCollection<CollectibleModel> Granted { get; init; }

    public override async Task<bool> Prepare(CancellationToken token)
    {
        var found = await SetTracker.GetExecuteTask().WaitAsync(token);
        foreach (var model in found.SelectMany(static set => set.VariantData).Where(static model => model is { ProgressChange: > 0, IsComplete: true }))
            complete.Add((model, await FindCards(model, token)));
        return complete.Count > 0;
    }

    // all cards of the set that are printed in this version; its waves have the same ones
    async Task<List<CollectibleModel>> FindCards(VariantProgressModel model, CancellationToken token)
    {
        var version = Granted.First(card => card.Set?.VariantId == model.VariantId).ParallelId;
        var filter = new Dictionary<string, object?> { ["set_id"] = model.SetId, ["parallel_id"] = version };
        var cards = await CollectibleManager.Existing.GetCollectiblesAsync(filter, null, CollectionMode.ALL_CARDS, "", ProfileManager.Existing.ProfileId, 1, MostOfSet, token);
        return [.. (cards ?? []).Where(card => card.Set?.VariantId == model.VariantId).OrderBy(static card => card.CheckListNum)];
    }

    public override async Task Play(CancellationToken token)
    {
        foreach (var (index, (model, cards)) in complete.Index())
        {
            var page = Owner.New("Complete").Fill();
            Room.Dress(URLs.GetSetCollectionImageUrl(model.SetImage));
            var middle = await Show(page, model, cards, token);
            AddWays(page, middle, model, isLast: index == complete.Count - 1);
            await Press(token);
            Room.Rest();
            page.Destroy();
        }
    }

    /// <summary>Gives what stands in the middle.</summary>
    async Task<SceneObject> Show(SceneObject page, VariantProgressModel model, List<CollectibleModel> cards, CancellationToken token)
    {
        page.AddTitle(model.SetName, 64, TextAlign.Centre).OneLine().Owner.Top(76, 44, 120, 120);
        page.AddText($"{model.GetPropertyFieldValue(VariantProgressModel.Property.Name_WaveVariant)}", align: TextAlign.Centre, weight: Kit.Bold).OneLine().Owner.Top(40, 120, 120, 120);
        var ring = page.New("Ring").At(Point.Centre, 0, 0, 0, 10);
        var last = Granted.LastOrDefault(card => card.Set?.VariantId == model.VariantId);
        var award = cards.Find(static card => card.IsAward);
        var shown = cards.Where(card => !card.IsAward && card.Id != last?.Id).Take(MostCards - 1).ToList();
        if (last is not null) shown.Insert(shown.Count / 2, last);
        var isHurried = false;
        // they fly in from both ends, and the last one drops into the gap
        for (var i = 0; i < (shown.Count + 1) / 2; i++)
        {
            foreach (var at in new[] { i, shown.Count - 1 - i }.Distinct())
                if (shown[at] != last) Stand(ring, shown[at], at, shown.Count, from: new Vector2(at < shown.Count / 2 ? 700 : -700, -500), Easing.BackOut);
            if (isHurried) continue;
            Sounds.Play(Sound.Slot, i);
            isHurried = await Pause(0.07, token);
        }
        if (last is not null) Stand(ring, last, shown.IndexOf(last), shown.Count, from: new Vector2(0, 900), Easing.BounceOut);
        if (!isHurried) await Pause(ClosesIn, token);
        AddBand(page);
        Sounds.Play(Sound.Complete);
        VibrationManager.Instance?.Vibrate(1);
        Room.Shine(Color.Parse("#FFE3A0").WithAlpha(0.8f));
        Room.Celebrate(gold, 170);
        var middle = AddMiddle(ring, model, award);
        page.AddText(I2Loc.Get(award is null ? "Rewards/ALL_CARDS" : "Rewards/AWARD_READY", $"{model.TotalCount}"), align: TextAlign.Centre).Owner.Bottom(44, EndsAt + 112);
        return middle;
    }

    // the set, where the award is claimed, unless there is more to see first
    void AddWays(SceneObject page, SceneObject middle, VariantProgressModel model, bool isLast)
    {
        var row = page.AddRow(Space.One, name: "Ways").At(Point.Bottom, 686, 96, 0, EndsAt);
        if (!SetProgressCelebrationView.MayLeave)
        {
            AddWay(isLast && IsLast() ? "Rewards/DONE" : "Rewards/NEXT", Iterate, true).Select();
            return;
        }
        Action view = () => SetProgressCelebrationView.Open(model);
        var (on, set) = (AddWay(isLast && IsLast() ? "Rewards/DONE" : "Rewards/NEXT", Iterate, !isLast), AddWay("Rewards/VIEW_SET", view, isLast));
        // Enter, and a press on what was won, do what the main button does
        (isLast ? set : on).Select();
        middle.Pressable(isLast ? view : Iterate).Label = model.SetName;

        Button AddWay(string term, Action go, bool isMain)
        {
            var button = row.AddButton(I2Loc.Get(term), go, isMain ? ButtonLook.Main : ButtonLook.Plain);
            button.Owner.Asks(0, 96, flexibleWidth: 1);
            return button;
        }
    }

    static void Stand(SceneObject ring, CollectibleModel card, int at, int of, Vector2 from, Func<float, float> easing)
    {
        // open below, where the band holds it together
        var angle = MathF.PI / 2 + (of < 2 ? 0 : (at - (of - 1) / 2f) / (of - 1) * 1.47f * MathF.PI);
        var place = new Vector2(MathF.Cos(angle) * 305, MathF.Sin(angle) * 386);
        var width = Math.Min(106, 1500f / of);
        var print = ring.AddCardPlace(width);
        print.Show(card);
        print.Owner.Laid(Point.Centre, width, width * CardPlace.Shape, from.X, from.Y, place.X / 34 * (place.Y < 0 ? -1 : 1));
        print.Owner.FlyTo(place, ClosesIn, easing);
    }

    static void AddBand(SceneObject page)
    {
        var band = page.AddFoilBand().At(Point.Centre, 520, 100, 0, -292);
        band.AddTitle(I2Loc.Get("Rewards/COMPLETE"), 64, TextAlign.Centre).OneLine().Owner.Fill(56, 0, 56, 4);
        if (Kit.WantsCalm)
        {
            band.FadeIn();
            return;
        }
        band.Transform.Scale = new Vector3(0.05f, 1, 1);
        band.MoveTo(unrolling, 1, ClosesIn);
    }

    static readonly MotionProperty<SceneObject, float> unrolling = new(static item => item.Transform.Scale.X, static (item, to) => item.Transform.Scale = new Vector3(to, 1, 1));

    static SceneObject AddMiddle(SceneObject ring, VariantProgressModel model, CollectibleModel? award)
    {
        SceneObject middle;
        if (award is null) middle = ring.AddThing(URLs.GetSetCollectionImageUrl(model.SetImage), 400, 250, Point.Centre, above: 30).Owner;
        else
        {
            var print = ring.AddCardPlace(326);
            print.Lift = 4;
            print.Show(award);
            middle = print.Owner.Laid(Point.Centre, 326, 326 * CardPlace.Shape);
        }
        middle.GrowFrom(0.4f, 0.5f);
        return middle;
    }
}
