using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine.Tests;

public sealed class SheetTests : DrawnTest
{
    [Fact]
    public void A_page_looks_the_same_on_a_sheet_and_fades_as_one()
    {
        var page = Stage.Root.New("page").At(Point.Centre, 301, 401, 0.5f, 7);
        var ground = page.New("ground").Fill().Add<Panel>();
        ground.Color = new Color(0.2f, 0.4f, 0.6f);
        var text = page.New("text").Fill(20, 20, 20, 20).Add<Label>();
        (text.Text, text.FontSize, text.Color) = ("As sharp as ever", 30, Color.White);
        Draw();
        using var before = Pixels();
        var sheet = page.Add<Sheet>();
        Draw();
        using var after = Pixels();
        Assert.InRange(CountDifferent(before, after, 40), 0, 3000);
        Assert.Equal(before.GetPixel(375, 660), after.GetPixel(375, 660));
        Assert.False(Draw());
        sheet.Material = new ShaderMaterial(new Shader("plain", "uniform shader _MainTex; half4 main(float2 p) { return _MainTex.eval(p); }"));
        Draw();
        using var shaded = Pixels();
        Assert.InRange(CountDifferent(after, shaded, 4), 0, 20);
        sheet.Material = null;

        // one look: the ground does not shine through the text
        sheet.Color = Color.White.WithAlpha(0.5f);
        ground.Owner.New("above").Fill().Add<Panel>().Color = new Color(0, 1, 0);
        Assert.True(Draw());
        Assert.InRange(At(240, 480).Green, 126, 129);
        Assert.Equal(0, At(240, 480).Blue);
        sheet.Destroy();
        Step();
        Draw();
        Assert.Equal(SKColors.Lime, At(240, 480));
    }

    [Fact]
    public void What_lies_on_a_tilted_sheet_is_pressed_dragged_and_reached_by_keys()
    {
        var room = Stage.Root.New("room").Fill();
        room.Transform.Perspective = 1000;
        var card = room.New("card").At(Point.Centre, 400, 600);
        card.Transform.EulerDegrees = new Vector3(10, 40, 0);
        card.Add<Sheet>();
        var inner = card.New("inner").At(Point.TopRight, 200, 200);
        inner.Add<Sheet>();
        // what stands out of a sheet is flat on it, where it is seen as well as where it is pressed
        inner.Transform.Z = -200;
        var button = inner.New("button").At(Point.BottomLeft, 60, 60).Add<Panel>();
        button.CatchesPointer = true;
        var presses = 0;
        button.Owner.Add(new Button { TakesEveryPress = true }).Clicked.Add(() => presses++);
        var rail = card.New("slider").At(Point.Bottom, 300, 80).Add<Panel>();
        rail.CatchesPointer = true;
        var slider = rail.Owner.Add(new Slider { Handle = rail.Owner.New("knob").At(Point.Left, 60, 60) });
        Draw();
        Click(button.Owner);
        Click(button.Owner);
        Assert.Equal(2, presses);
        var spot = rail.Transform.ToWorld(new Vector3(rail.Transform.LowerLeft + rail.Transform.Size * new Vector2(0.75f, 0.5f), 0));
        Stage.Input.Press(0, new Vector2(spot.X, Stage.Size.Y - spot.Y));
        Step();
        Assert.Equal(0.75f, slider.Value, 0.15f);
        Stage.Input.Release(0, new Vector2(spot.X, Stage.Size.Y - spot.Y));
        Step();
        var seen = Stage.Drawing.SeenArea(button.Owner);
        Assert.Equal(SKColors.White, At((int)seen.MidX, (int)seen.MidY));
        Assert.Contains(button.Owner, Stage.Drawing.FindSeen());
        Stage.Input.Selection.Set(null);
        Press(Key.Tab);
        Assert.Same(button.Owner, Stage.Input.Selection.Current);
        Press(Key.Enter);
        Assert.Equal(3, presses);
    }

    [Fact]
    public async Task A_sheet_is_taken_as_a_picture_also_when_nobody_sees_it()
    {
        var hidden = Stage.Root.New("hidden").Fill();
        hidden.Add<Group>().Alpha = 0;
        var page = hidden.New("page").At(Point.Centre, 100, 50);
        var sheet = page.Add(new Sheet { Detail = 2 });
        Box(page, new Color(1, 0, 0), 0, 0, 50);
        var taken = sheet.Capture();
        Step(2);
        using var early = await taken;
        Box(page, new Color(0, 0, 1), 50, 0, 50);
        taken = sheet.Capture();
        Draw();
        using var late = await taken;
        Assert.Equal((200, 100), (late.Width, late.Height));
        using var pixels = SKBitmap.FromImage(late.Image);
        Assert.Equal((SKColors.Red, SKColors.Blue), (pixels.GetPixel(50, 50), pixels.GetPixel(150, 50)));
        using var before = SKBitmap.FromImage(early.Image);
        Assert.Equal((SKColors.Red, SKColors.Empty), (before.GetPixel(50, 50), before.GetPixel(150, 50)));
        Assert.Equal(SKColors.Black, At(375, 667));
    }

    [Fact]
    public void A_sheet_is_as_sharp_as_the_window_and_gives_its_picture_back_when_out_of_sight()
    {
        var card = Stage.Root.New("card").At(Point.Centre, 200, 200);
        var sheet = card.Add<Sheet>();
        Box(card, Color.White, 0, 0);
        Draw();
        Assert.Equal(1, sheet.Shown!.PixelScale);
        // while it grows it is drawn anew in steps, and exactly when it rests
        var scales = new HashSet<float>();
        for (var frame = 1; frame <= 60; frame++)
        {
            card.Transform.Scale = new Vector3(1 + frame / 30f);
            Draw();
            scales.Add(sheet.Shown!.PixelScale);
        }
        Assert.InRange(scales.Count, 3, 5);
        Draw();
        Draw();
        Assert.Equal(3, sheet.Shown!.PixelScale, 0.001f);
        Assert.False(Draw());
        card.Transform.AnchoredPosition = new Vector2(3000, 0);
        Draw();
        Assert.Null(sheet.Shown);
        card.Transform.AnchoredPosition = Vector2.Zero;
        Draw();
        Assert.Equal(SKColors.White, At(200, 500));
        var picture = sheet.Shown;
        sheet.IsKept = true;
        card.Transform.AnchoredPosition = new Vector2(3000, 0);
        Draw();
        card.Transform.AnchoredPosition = Vector2.Zero;
        Draw();
        Assert.Same(picture, sheet.Shown);
        sheet.Detail = 0.5f;
        Draw();
        Assert.Equal(0.5f, sheet.Shown!.PixelScale);
    }

    [Fact]
    public void What_the_lamp_shines_on_is_lit_anew_when_its_sheet_turns()
    {
        var card = Stage.Root.New("card").At(Point.Centre, 300, 300);
        card.Add<Sheet>();
        var page = card.New("page").Fill();
        page.Add<Sheet>();
        var face = page.New("face").Fill().Add<Panel>();
        face.Material = new ShaderMaterial(new Shader("lit", "uniform float2 _Lamp;\nhalf4 main(float2 p) { return half4(half(0.5 + 0.5 * _Lamp.x), 0, 0, 1); }"));
        Draw();
        var before = At(375, 667).Red;
        card.Transform.EulerDegrees = new Vector3(0, 40, 0);
        Draw();
        using var fresh = Fresh();
        Assert.Equal(fresh.GetPixel(375, 667), At(375, 667));
        Assert.True(At(375, 667).Red > before + 20);
    }

    /// <summary>Things come, go, change and move between sheets while the sheets move too: what is shown must be what a fresh drawing shows.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void After_any_change_the_window_shows_what_a_fresh_drawing_shows(int seed)
    {
        var random = new Random(seed);
        var room = Stage.Root.New("room").Fill();
        room.Transform.Perspective = 900;
        var places = new List<SceneObject> { room };
        for (var i = 0; i < 4; i++)
        {
            var place = room.New($"sheet {i}").At(Point.Centre, 320, 500, (i % 2 - 0.5f) * 350, (i / 2 - 0.5f) * 540);
            place.Add(new Sheet { IsKept = i < 2 });
            place.New("ground").Fill().Add<Panel>().Color = new Color(0.2f + 0.15f * i, 0.3f, 0.5f);
            places.Add(place);
        }
        var inner = places[1].New("inner").At(Point.Centre, 160, 220);
        inner.Add<Sheet>();
        places.Add(inner);
        places[2].Add<Mask>().Radius = 60;
        var things = Enumerable.Range(0, 40).Select(i => places[i % places.Count].New($"thing {i}").At(Point.Centre, 60, 60)).ToList();
        foreach (var thing in things) thing.Add<Panel>().Color = Any(random);
        var mirror = Box(room, Color.White, 0, 0, 200);
        mirror.Material = new ShaderMaterial(new Shader("mirror", "uniform shader _Face; half4 main(float2 p) { return _Face.eval(p).gbra; }"));
        var did = new Queue<string>();
        for (var frame = 0; frame < 160; frame++)
        {
            for (var n = 0; n < 3; n++)
            {
                var thing = things[random.Next(things.Count)];
                var place = places[random.Next(1, places.Count)];
                var act = random.Next(14);
                switch (act)
                {
                    case 0: thing.SetParent(places[random.Next(places.Count)]); break;
                    case 1: thing.Transform.AnchoredPosition = new Vector2(random.Next(-130, 130), random.Next(-200, 200)); break;
                    case 2: thing.SetActive(!thing.ActiveSelf); break;
                    case 3: thing.Get<Panel>()!.Color = Any(random); break;
                    case 4: place.Transform.EulerDegrees = new Vector3(0, random.Next(-5, 6) * 30 + 5, random.Next(2) * 10); break;
                    case 5: place.Transform.SizeDelta = new Vector2(random.Next(100, 320), random.Next(100, 500)); break;
                    case 6: place.Get<Sheet>()!.Enabled = !place.Get<Sheet>()!.Enabled; break;
                    case 7: place.SetActive(random.Next(4) > 0); break;
                    case 8: thing.SiblingIndex = random.Next(5); break;
                    case 9: place.GetOrAdd<Group>().Alpha = random.Next(3) * 0.5f; break;
                    case 10: place.Transform.AnchoredPosition = random.Next(3) == 0 ? new Vector2(2000, 0) : new Vector2(random.Next(-200, 200), random.Next(-300, 300)); break;
                    case 11: place.Get<Sheet>()!.OneSided = !place.Get<Sheet>()!.OneSided; break;
                    case 12: thing.Get<Panel>()!.Blend = (Blend)random.Next(5); break;
                    case 13: mirror.Material.SetSheet("_Face", place.Get<Sheet>()); break;
                }
                did.Enqueue($"{frame}: {act} {thing.Name} {place.Name}");
                if (did.Count > 12) did.Dequeue();
            }
            // a window that draws every other frame must come to the same
            if (random.Next(3) == 0) Step();
            else Draw();
            if (frame % 10 != 9) continue;
            // sheets that have come to rest are drawn with the very pixels of the window
            for (var still = 0; still < 4; still++) Draw();
            using var shown = Pixels();
            using var fresh = Fresh();
            // smoothed edges come out a little differently where only a part was drawn
            Assert.True(CountDifferent(shown, fresh, 40) < 200, $"After these steps the window is not up to date: {string.Join(", ", did)}.");
        }
    }

    [Fact]
    public void What_was_taken_from_a_sheet_does_not_keep_it_alive()
    {
        var taken = Stage.Root.New("taken").Add<Panel>();
        var sheet = Leave(taken);
        GC.Collect();
        Assert.False(sheet.IsAlive);
        GC.KeepAlive(taken);
    }

    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    WeakReference Leave(Panel panel)
    {
        var sheet = Stage.Root.New("sheet").Fill().Add<Sheet>();
        panel.Owner.SetParent(sheet.Owner);
        Draw();
        // the list of the sheet never comes to look at this
        panel.Color = Color.Black;
        panel.Owner.SetActive(false);
        panel.Owner.SetParent(Stage.Root);
        sheet.Owner.DestroyNow();
        Step(2);
        Draw();
        return new WeakReference(sheet);
    }

    static Color Any(Random random) => new((float)random.NextDouble(), (float)random.NextDouble(), (float)random.NextDouble());
}
