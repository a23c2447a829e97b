using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine.Tests;

public sealed class DrawingTests : EngineTest
{
    readonly SKSurface surface = SKSurface.Create(new SKImageInfo(750, 1334));
    Painter? painter;

    SKColor At(int x, int y)
    {
        using var shot = surface.Snapshot();
        using var pixels = shot.PeekPixels();
        return pixels.GetPixelColor(x, y);
    }

    bool Paint() => (painter ??= new Painter(Stage, null)).Paint(surface.Canvas, Stage.PixelSize);

    static Panel Box(SceneObject parent, Color color, float x, float y, float size = 100)
    {
        var panel = parent.New("box").At(Point.TopLeft, size, size, x, -y).Add<Panel>();
        panel.Color = color;
        return panel;
    }

    [Fact]
    public void What_is_drawn_above_is_pressed_first_and_only_changes_are_drawn()
    {
        var red = Box(Stage.Root, new Color(1, 0, 0), 0, 0);
        var green = Box(Stage.Root, new Color(0, 1, 0), 50, 50);
        red.CatchesPointer = green.CatchesPointer = true;
        Step();
        Assert.True(Paint());
        Assert.Equal(SKColors.Red, At(20, 20));
        Assert.Equal(SKColors.Lime, At(75, 75));
        Assert.Same(green, Stage.Drawing.At(new Vector2(75, 1334 - 75)));
        Assert.Same(red, Stage.Drawing.At(new Vector2(20, 1334 - 20)));
        Step();
        Assert.False(Paint());
        red.Color = red.Color;
        Step();
        Assert.False(Paint());
        red.Owner.MoveToFront();
        Step();
        Assert.True(Paint());
        Assert.Equal(SKColors.Red, At(75, 75));
        green.Owner.Destroy();
        Step(2);
        Assert.True(Paint());
        Assert.Equal(SKColors.Black, At(120, 120));
    }

    [Fact]
    public void Masks_groups_and_canvases_hold_for_the_eye_and_the_pointer()
    {
        var window = Stage.Root.New("window").At(Point.TopLeft, 100, 100);
        window.Add<Mask>();
        var wide = Box(window, new Color(0, 0, 1), 0, 0, 300);
        wide.CatchesPointer = true;
        var group = window.Add<Group>();
        group.Alpha = 0.5f;
        Step();
        Paint();
        Assert.Equal(SKColors.Black, At(150, 50));
        Assert.InRange(At(50, 50).Blue, 126, 129);
        Assert.Null(Stage.Drawing.At(new Vector2(150, 1334 - 50)));
        Assert.Same(wide, Stage.Drawing.At(new Vector2(50, 1334 - 50)));
        group.BlocksPointer = false;
        Step();
        Assert.Null(Stage.Drawing.At(new Vector2(50, 1334 - 50)));
        window.Add<Canvas>().Enabled = false;
        Step();
        Paint();
        Assert.Equal(SKColors.Black, At(50, 50));
    }

    [Fact]
    public void A_tilted_surface_is_pressed_where_it_is_seen()
    {
        var room = Stage.Root.New("room").Fill();
        room.Transform.Perspective = 1000;
        var card = room.New("card").At(Point.Centre, 400, 600);
        card.Transform.EulerDegrees = new Vector3(0, 50, 0);
        var button = card.New("button").At(Point.TopRight, 100, 100).Add<Panel>();
        button.CatchesPointer = true;
        Step();
        Paint();
        Span<Vector2> corners = stackalloc Vector2[4];
        button.Transform.GetCorners(corners);
        var middle = (corners[0] + corners[1] + corners[2] + corners[3]) / 4;
        Assert.Equal(SKColors.White, At((int)middle.X, (int)(1334 - middle.Y)));
        Assert.Same(button, Stage.Drawing.At(middle));
        Assert.Null(Stage.Drawing.At(corners[0] + new Vector2(-6, -6)));
        // nearer things are larger: one side of the card comes towards the eye
        Assert.NotEqual(corners[1].Y - corners[0].Y, corners[2].Y - corners[3].Y, 1f);
    }

    [Fact]
    public void A_shader_takes_values_of_any_length_and_reads_zero_for_those_not_set()
    {
        using var shader = new Shader("mix", """
            uniform float _Red, _Missing;
            uniform float3 _Tone;
            uniform float2 _Size;
            half4 main(float2 p) { return half4(half(_Red + _Missing), half(_Tone.g), half(p.x / _Size.x), 1); }
            """);
        var box = Box(Stage.Root, Color.White, 0, 0);
        box.Material = new ShaderMaterial(shader);
        box.Material.SetFloat("_Red", 1);
        box.Material.SetColor("_Tone", new Color(0, 1, 0));
        box.Material.SetFloat("_Unknown", 1);
        Step();
        Paint();
        Assert.Equal(new SKColor(255, 255, 129), At(50, 50));
        box.Material.SetFloat("_Red", 0);
        Step();
        Paint();
        Assert.Equal(new SKColor(0, 255, 129), At(50, 50));
    }

    [Fact]
    public void A_shader_runs_again_only_when_its_graphic_has_changed()
    {
        using var shader = new Shader("level", "uniform float _Level; uniform shader _MainTex; half4 main(float2 p) { return _MainTex.eval(p) * half4(half(_Level), 0, 1, 1); }");
        var card = Box(Stage.Root, new Color(1, 1, 0), 10, 10);
        card.Material = new ShaderMaterial(shader);
        card.Material.SetFloat("_Level", 1);
        var beside = Box(Stage.Root, new Color(0, 1, 0), 60, 60);
        for (var i = 0; i < 4; i++)
        {
            beside.Color = new Color(0, 1, i % 2);
            Step();
            Assert.True(Paint());
            Assert.Equal(SKColors.Red, At(20, 20));
            Assert.Equal(new SKColor(0, 255, (byte)(i % 2 * 255)), At(75, 75));
            Assert.Equal(SKColors.Black, At(8, 8));
        }
        card.Transform.AnchoredPosition += new Vector2(200, 0);
        Step();
        Paint();
        Assert.Equal((SKColors.Black, SKColors.Red), (At(20, 20), At(220, 20)));
        card.Color = new Color(1, 1, 1);
        Step();
        Paint();
        Assert.Equal(SKColors.Magenta, At(220, 20));
        card.Material.SetFloat("_Level", 0);
        Step();
        Paint();
        Assert.Equal(SKColors.Blue, At(220, 20));
    }

    [Fact]
    public void A_coarse_shader_becomes_fine_as_soon_as_it_rests()
    {
        using var shader = new Shader("edge", "half4 main(float2 p) { return p.x < 49 ? half4(1, 0, 0, 1) : half4(0, 0, 1, 1); }");
        Box(Stage.Root, Color.White, 0, 0).Material = new ShaderMaterial(shader);
        Stage.ShaderDetail = 0.1f;
        Step();
        Assert.True(Paint());
        Assert.NotEqual(SKColors.Red, At(47, 50));
        Assert.Equal(SKColors.Red, At(10, 50));
        Step();
        Assert.True(Paint());
        Assert.Equal((SKColors.Red, SKColors.Blue), (At(47, 50), At(50, 50)));
        Step();
        Assert.False(Paint());
    }

    [Fact]
    public void Groups_lay_out_by_what_children_ask_for()
    {
        var column = Stage.Root.New("column").At(Point.TopLeft, 300, 0);
        var stack = column.Add<StackGroup>();
        stack.Padding = new Margins(10);
        stack.Spacing = 5;
        column.Add<ContentFitter>().Vertical = Fit.Preferred;
        var row = column.New("row");
        var inner = row.Add<StackGroup>();
        inner.Direction = Axis.Horizontal;
        row.Add<LayoutElement>().FlexibleWidth = 1;
        foreach (var flexible in new[] { 0f, 1f, 3f })
        {
            var element = row.New($"cell {flexible}").Add<LayoutElement>();
            (element.PreferredWidth, element.PreferredHeight, element.FlexibleWidth) = (40, 50, flexible);
        }
        column.New("foot").Add<LayoutElement>().PreferredHeight = 20;
        Step();
        Assert.Equal(10 + 50 + 5 + 20 + 10, column.Transform.Height);
        Assert.Equal([40, 80, 160], row.Children.Select(cell => cell.Transform.Width));
        row.Children[2].SetActive(false);
        Step();
        Assert.Equal([40, 240], row.Children.Take(2).Select(cell => cell.Transform.Width));
    }

    public override void Dispose()
    {
        painter?.Dispose();
        base.Dispose();
        surface.Dispose();
    }
}
