/*
 * Builds a wooden page with three working things: a prize wheel, steel plates that warm up, and a
 * balance. The wheel lives in a component of its own, since it must remember its running spin and
 * its next goal between presses. The plates and the balance keep their state in the objects
 * themselves or in variables that their button handlers capture.
 */
using Velkor.UI;

namespace Velkor.Developer;

/// <summary>Things of wood, brass and steel, which make or weigh something.</summary>
public static class MachinesScene
{
    static readonly string[] prizes = ["coin", "gem", "ticket", "parcel", "plate", "box", "stamps", "cup"];

    public static void Build(SceneObject root)
    {
        root.AddWood();
        var page = root.AddScrollingPage(Space.Two);
        AddWheel(page);
        AddWorkbench(page);
        AddScales(page);
    }

    static void AddWheel(SceneObject page)
    {
        var booth = page.New("Booth").Asks(height: 700).Add(new Booth());
        page.AddButton("Spin", booth.Spin, ButtonLook.Main);
        page.AddButton("New prizes", booth.Renew);
    }

    sealed class Booth : Component
    {
        PrizeWheel wheel = null!;
        Routine? spinning;
        int next = 3;

        protected override void OnCreate()
        {
            // The wheel gets as many places as there are prizes, which is what lets Lay fill them
            // by index.
            wheel = Owner.AddPrizeWheel(prizes.Length);
            wheel.MakePushable("Push the wheel", Spin);
            Lay();
        }

        public void Spin() => Restart(ref spinning, async token =>
        {
            await wheel.SpinTo(next, token);
            wheel.Empty(next);
            // Steps through 3, 6, 1, 4, 7, 2, 5, 0: as 3 and 8 share no factor, each place comes
            // up once in eight spins. This is reached only after the awaited spin, so one that
            // ends by cancellation keeps its goal.
            next = (next + 3) % prizes.Length;
        });

        public void Renew() => wheel.TurnOver(Lay);

        void Lay()
        {
            for (var i = 0; i < prizes.Length; i++) wheel.Place(i).AddThing(URLs.GetPropImageUrl(prizes[i]), 120, 120, Point.Centre, above: 6);
        }
    }

    static void AddWorkbench(SceneObject page)
    {
        foreach (var state in new[] { "Cold", "Hot", "Locked" })
        {
            var steel = page.AddSteel(state == "Hot" ? 1 : 0);
            steel.IsLocked = state == "Locked";
            steel.Place.Asks(height: 220).Stacked(Axis.Horizontal, Space.One, new Margins(Space.OneAndHalf)).Align = Point.Left;
            var hollows = Enumerable.Range(0, 3).Select(_ => steel.Place.AddHollow(92)).ToArray();
            // Hollows have a heat of their own, so they start from the plate's and are warmed
            // along with it below.
            foreach (var hollow in hollows) hollow.Heat = steel.Heat;
            steel.Place.AddTitle(state).OneLine().Owner.Asks(0, flexibleWidth: 1);
            if (state == "Locked") steel.Place.AddThing(URLs.GetPropImageUrl("lock"), 96, 96);
            else steel.Place.AddButton("Heat", () =>
            {
                // Turns to the opposite end: a plate at 1 goes to 0, one below 0.5 goes to 1.
                var heat = steel.Heat < 0.5f ? 1 : 0;
                steel.WarmTo(heat);
                foreach (var hollow in hollows) hollow.WarmTo(heat);
            }, ButtonLook.Paper);
        }
    }

    static void AddScales(SceneObject page)
    {
        var cloth = page.AddCloth(Color.Parse("#2853AD"));
        cloth.Stacked(Axis.Vertical, Space.One, new Margins(Space.Two)).Align = Point.Top;
        // Captured by both the button and Weigh, so it outlives this method. Three presses take it
        // from 20 to 35, level with the other side.
        var right = 20;
        var balance = cloth.AddBalance();
        // Shows the first weights; it has to follow the making of the balance that it uses.
        Weigh();
        cloth.AddButton("Give more", () =>
        {
            right += 5;
            Weigh();
        }, ButtonLook.Paper);

        void Weigh() => balance.Show(("Get", 35), ("Give", right));
    }
}
