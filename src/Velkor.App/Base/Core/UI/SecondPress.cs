namespace Velkor;

/// <summary>Many people press everything twice: the second press must neither answer what the first has opened nor do what lies behind.</summary>
static class SecondPress
{
    /// <summary>So near a press belongs to the one before.</summary>
    const float Reach = 48;

    /// <summary>Lets nothing be pressed for a moment where something was pressed just now.</summary>
    /// <param name="opened">What has come or gone with that press. Whoever has pressed beside it may go on.</param>
    /// <param name="ended">Told when the moment is over.</param>
    public static void Catch(SceneObject opened, Action? ended = null)
    {
        var stage = opened.Stage;
        var pointers = stage.Input.Pointers;
        if (stage.Time.UnscaledNow - pointers.LastPress > Pointers.DoubleClickSeconds || pointers.LastPlace is not { } press || !opened.Transform.Contains(press)) return;
        var cover = stage.Root.New("Second press").Fill();
        cover.Add<Canvas>().Order = Layer.Popups;
        var at = cover.Transform.PlanePoint(press) ?? default;
        cover.New("Place").At(Point.Centre, Reach, Reach, at.X, at.Y).Add(new Panel { Color = Color.Clear, CatchesPointer = true });
        RoutineManager.Start(async token =>
        {
            await Wait.RealSeconds(Pointers.DoubleClickSeconds, token);
            cover.Live()?.Destroy();
            ended?.Invoke();
        });
    }
}
