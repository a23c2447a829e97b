using System.Numerics;
using SkiaSharp;

namespace Velkor.Engine;

/// <summary>Everything seen and heard in one run, and the frame that moves it.</summary>
public sealed class Stage : IDisposable
{
    /// <summary>The canvas is never smaller than a phone held upright.</summary>
    public static readonly Vector2 SmallestSize = new(750, 1334);

    readonly CallList<IAnimated> animated;
    readonly CallList<IUpdated> updated;
    readonly CallList<ILateUpdated> lateUpdated;
    readonly Action<IAnimated> animate;
    int lastId, lastDrawn;

    internal Stage(AppRun run)
    {
        Run = run;
        Time = new FrameTime(run.Clock);
        Waits = new FrameWaits(Time, run.Log);
        Life = new Life(this, run.Log);
        Layout = new LayoutPass(Life, run.Log);
        Drawing = new DrawList(this);
        animated = new CallList<IAnimated>(Life);
        updated = new CallList<IUpdated>(Life);
        lateUpdated = new CallList<ILateUpdated>(Life);
        animate = item => item.Animate(Time.Delta);
        Root = new SceneObject(this, "Stage", null);
        Root.Transform.Pivot = Vector2.Zero;
        Root.BecomeRoot();
        Notices = new AppNotices(run, Life);
        Input = new StageInput(this);
        Scenes = new Scenes(this);
        Resize((int)SmallestSize.X, (int)SmallestSize.Y);
    }

    /// <summary>
    /// One frame, in the only order there is. Layout comes after the last place that can mark something for it; drawing follows in the same
    /// frame, and only when something visible has changed.
    /// </summary>
    public void Step()
    {
        Time.Advance();
        Input.Dispatch();
        Notices.Dispatch();
        Run.Thread.RunQueued();
        Life.StartNew();
        animated.Call(animate);
        updated.Call(static item => item.OnUpdate());
        Waits.Next.Resume();
        lateUpdated.Call(static item => item.OnLateUpdate());
        Layout.Run();
        Drawing.Refresh();
        DrawWhenDue();
        if (IsAheadDue && !WasDrawn && !Drawing.HasChanged) IsAheadDue = !DrawAhead!();
        Waits.End.Resume();
        Life.RemoveDoomed();
    }

    public AppRun Run { get; }
    public FrameTime Time { get; }
    public DrawList Drawing { get; }
    public StageInput Input { get; }
    public AppNotices Notices { get; }
    public Scenes Scenes { get; }
    public SceneObject Root { get; }
    internal FrameWaits Waits { get; }
    internal Life Life { get; }
    internal LayoutPass Layout { get; }

    /// <summary>Draws the stage; set by the window. A minimised one sets none: the scene goes on stepping.</summary>
    public Action? Draw { get; set; }

    /// <summary>
    /// Holds what will be seen for the first time later. It is drawn where nobody sees it, in frames that draw nothing else: a driver makes a program for each
    /// new way of drawing, and takes longer than a frame for it. Its place is beside the window. See <see cref="Wait.DrawnAhead"/>.
    /// </summary>
    public Sheet? Ahead { get; set { (field, AheadStep) = (value, 0); } }

    /// <summary>How far it was drawn already. Whoever was disturbed begins anew and goes on there; for something else it is zero.</summary>
    public int AheadDone { get; set; }

    /// <summary>Which of the waits for it this is.</summary>
    internal int AheadStep { get; set; }

    /// <summary>
    /// Draws a little of what is <see cref="Ahead"/>, and says whether that was all; set by a window whose driver has programs to make. Whoever has nothing left
    /// to be drawn takes it away.
    /// </summary>
    public Func<bool>? DrawAhead { get; set; }

    /// <summary>Whether something is still to be drawn ahead.</summary>
    internal bool IsAheadDue { get => field && Ahead is { IsRunning: true } && DrawAhead is not null; set; }

    /// <summary>How many pictures a second are drawn at most. The scene itself steps on as ever.</summary>
    public int TargetFrameRate { get; set; } = 60;

    /// <summary>How finely shaders are drawn while something about them changes, as a share of the window's pixels. At rest they are drawn fully.</summary>
    public float ShaderDetail { get; set; } = 1;

    /// <summary>Seconds that the last frame spent on drawing; zero when it drew nothing.</summary>
    public float DrawSeconds { get; private set; }

    /// <summary>Whether this frame was drawn.</summary>
    internal bool WasDrawn => lastDrawn == Time.Frame;

    /// <summary>The window and the system around it; without a window, one that only remembers.</summary>
    public IHost Host { get; set; } = new NoHost();

    /// <summary>What is seen where nothing is drawn.</summary>
    public Color Background
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Drawing.MarkAll();
        }
    } = Color.Black;

    /// <summary>The size in canvas units, which every rectangle is measured in.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The size of the window's surface in pixels.</summary>
    public SKSizeI PixelSize { get; private set; }

    /// <summary>Pixels to a canvas unit.</summary>
    public float PixelScale { get; private set; }

    internal SKRect Area => new(0, 0, Size.X, Size.Y);

    public void Resize(int pixelWidth, int pixelHeight)
    {
        var pixels = new Vector2(Math.Max(1, pixelWidth), Math.Max(1, pixelHeight));
        PixelSize = new SKSizeI((int)pixels.X, (int)pixels.Y);
        PixelScale = Math.Min(pixels.X / SmallestSize.X, pixels.Y / SmallestSize.Y);
        Size = pixels / PixelScale;
        Root.Transform.SizeDelta = Size;
        // sheets follow the number of pixels that they are seen with
        Drawing.MarkPlaces();
        Drawing.MarkAll();
    }

    void DrawWhenDue()
    {
        DrawSeconds = 0;
        var stepsBetween = Math.Max(1, (int)(1 / (FrameTime.StepLength.TotalSeconds * Math.Max(1, TargetFrameRate)) + 0.5));
        if (Draw is null || !Drawing.HasChanged || Time.Frame - lastDrawn < stepsBetween) return;
        lastDrawn = Time.Frame;
        var from = Time.RealSeconds;
        Draw();
        DrawSeconds = (float)(Time.RealSeconds - from);
    }

    internal int NextObjectId() => ++lastId;

    /// <summary>Goes up whenever things came, went or moved, on the stage or on a sheet.</summary>
    internal int DrawVersion { get; private set; }
    internal int NextDrawVersion() => ++DrawVersion;

    internal void Enlist(Component component)
    {
        if (component is IAnimated a) animated.Add(a);
        if (component is IUpdated u) updated.Add(u);
        if (component is ILateUpdated l) lateUpdated.Add(l);
        if (component is Graphic) component.Owner.MarkTree();
        Notices.Enlist(component);
    }

    internal void Delist(Component component)
    {
        if (component is IAnimated a) animated.Remove(a);
        if (component is IUpdated u) updated.Remove(u);
        if (component is ILateUpdated l) lateUpdated.Remove(l);
        if (component is Graphic) component.Owner.MarkTree();
        Notices.Delist(component);
    }

    public void Dispose()
    {
        Notices.TellQuitting();
        Root.DestroyNow();
    }
}
