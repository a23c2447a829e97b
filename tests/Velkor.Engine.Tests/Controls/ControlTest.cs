using System.Numerics;

namespace Velkor.Engine.Tests;

/// <summary>Acts as a person does: everything goes through the stage's input.</summary>
public abstract class ControlTest : EngineTest
{
    protected static SceneObject Area(SceneObject parent, string name, float x, float y, float width, float height)
    {
        var area = parent.New(name).At(Point.TopLeft, width, height, x, -y);
        area.Add<Panel>().CatchesPointer = true;
        return area;
    }

    /// <summary>The middle of an object, in pixels of the window, moved by canvas units.</summary>
    protected Vector2 Pixel(SceneObject item, float right = 0, float down = 0)
    {
        var middle = item.Transform.ToWorld(new Vector3(item.Transform.LowerLeft + item.Transform.Size / 2, 0));
        return new Vector2(middle.X + right, Stage.Size.Y - middle.Y + down) * Stage.PixelScale;
    }

    protected void Click(SceneObject item, float right = 0, float down = 0)
    {
        Stage.Input.Press(0, Pixel(item, right, down));
        Stage.Input.Release(0, Pixel(item, right, down));
        Step();
    }

    /// <summary>The same by a finger, which is gone afterwards.</summary>
    protected void Tap(SceneObject item, float right = 0)
    {
        Click(item, right);
        Stage.Input.Leave(0);
        Step();
    }

    /// <summary>Presses, moves in steps of one frame each, and stays pressed.</summary>
    protected void Drag(SceneObject from, float right, float down, int frames = 10)
    {
        var start = Pixel(from);
        var way = new Vector2(right, down) * Stage.PixelScale;
        Stage.Input.Press(0, start);
        Step();
        for (var i = 1; i <= frames; i++)
        {
            Stage.Input.Move(0, start + way * i / frames);
            Step();
        }
        lastPixel = start + way;
    }

    Vector2 lastPixel;

    protected void LetGo()
    {
        Stage.Input.Release(0, lastPixel);
        Step();
    }

    protected void Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        Stage.Input.KeyDown(new KeyPress(key, modifiers));
        Stage.Input.KeyUp(new KeyPress(key, modifiers));
        Step();
    }
}
