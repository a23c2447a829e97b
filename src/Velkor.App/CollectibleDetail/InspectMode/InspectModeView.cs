using Material.Icons;
using Velkor.UI;

namespace Velkor.InspectMode;

/// <summary>What can be done with a card in the hand. All of it fades while the card is held.</summary>
sealed class InspectModeView : Component
{
    const string Spin = "Cards/SPIN", Tilt = "Cards/TILT", Zoom = "Cards/ZOOM", Pan = "Cards/PAN", Rotate = "Cards/ROTATE", Reset = "Cards/RESET";
    const float Round = Space.Touch;

    InspectModeManager manager = null!;
    InspectModeInputController input = null!;
    ActionBar bar = null!;
    Button modeToggle = null!;

    public static InspectModeView Make(SceneObject root, InspectModeManager manager, InspectModeInputController input)
    {
        var whole = root.New("Controls").Fill();
        whole.Add<Group>().Alpha = 0;
        var made = whole.Add(new InspectModeView { manager = manager, input = input });
        AddRound(whole, MaterialIconKind.Close, "Common/CLOSE", () =>
        {
            manager.Track("inspect_mode.close");
            manager.Close();
        }).Owner.At(Point.TopLeft, Round, Round, Space.OneAndHalf, -Space.OneAndHalf);
        made.modeToggle = AddRound(whole, MaterialIconKind.GestureTap, "Cards/TOUCH", manager.ToggleMode);
        made.modeToggle.Owner.At(Point.TopRight, Round, Round, -Space.OneAndHalf, -Space.OneAndHalf);
        made.bar = whole.New("Bar").Fill().AddActions().AtFoot(Space.OneAndHalf);
        made.bar.Add(Spin, MaterialIconKind.RotateOrbit, () => made.Switch(Spin, "inspect_mode.toggle_spin", input.CanSwipeX = !input.CanSwipeX))
            .Add(Tilt, MaterialIconKind.AngleAcute, () => made.Switch(Tilt, "inspect_mode.toggle_tilt", input.CanSwipeY = !input.CanSwipeY))
            .Add(Zoom, MaterialIconKind.MagnifyPlusOutline, () => made.Switch(Zoom, "inspect_mode.toggle_zoom", input.CanPinch = !input.CanPinch))
            .Add(Pan, MaterialIconKind.ArrowAll, () => made.Switch(Pan, "inspect_mode.toggle_pan", input.CanGrab = !input.CanGrab))
            .Add(Rotate, MaterialIconKind.PhoneRotateLandscape, manager.ToggleOrientation)
            .Add(Reset, MaterialIconKind.Restore, manager.ResetView);
        foreach (var term in new[] { Spin, Tilt, Zoom, Pan }) made.bar.Set(term, can: true, isOn: true);
        return made;
    }

    static Button AddRound(SceneObject parent, MaterialIconKind icon, string term, Action act)
    {
        var item = parent.AddPanel("Round", Theme.Current.Raised, Round / 2, 10);
        item.AddIcon(icon, 48).Owner.At(Point.Centre, 48, 48);
        var button = item.Pressable(act);
        button.Owner.Get<FocusRing>()!.Corner = Round / 2;
        return button.Localized(term);
    }

    void Switch(string term, string name, bool isOn)
    {
        bar.Set(term, can: true, isOn);
        manager.Track(name, "enabled", isOn ? "True" : "False");
    }

    public void SetVisibility(bool isVisible)
    {
        Owner.FadeTo(isVisible ? 1 : 0, 0.2f);
        Owner.Get<Group>()!.BlocksPointer = isVisible;
    }

    public void SetMode(Mode mode)
    {
        modeToggle.Owner.SetActive(manager.CanInteract);
        var isTouched = mode == Mode.Interact;
        modeToggle.Localized(isTouched ? "Cards/HOLD" : "Cards/TOUCH");
        modeToggle.Owner.GetBelow<VectorIcon>()!.Path = Icons.Path(isTouched ? MaterialIconKind.HandBackRightOutline : MaterialIconKind.GestureTap);
        foreach (var (term, isOn) in new[] { (Spin, input.CanSwipeX), (Tilt, input.CanSwipeY), (Zoom, input.CanPinch), (Pan, input.CanGrab) }) bar.Set(term, !isTouched, isOn && !isTouched);
    }
}
