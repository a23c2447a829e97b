using System.Numerics;

namespace Velkor.Developer;

// the package of icons has a namespace of this name

/// <summary>Where a finger is drawn over the card, its foil shines fully; the trail fades.</summary>
sealed class Painting : Component, IPressed, IDragged, IReleased, IUpdated
{
    const float FadeSeconds = 4;

    PaintMask mask = null!;
    Vector2? last;
    float sinceTouch = FadeSeconds;

    public required ShaderMaterial Foil { get; init; }

    protected override void OnCreate() => mask = Owner.Add<PaintMask>();

    public void OnPressed(PointerEvent e) => Paint(e);
    public void OnDragged(PointerEvent e) => Paint(e);
    public void OnReleased(PointerEvent e) => last = null;

    void Paint(PointerEvent e)
    {
        // the point on the card, however it is tilted
        if (Transform.PlanePoint(e.Position) is not { } point) return;
        var at = (point - Transform.LowerLeft) / Transform.Size;
        mask.Stroke(last ?? at, at, size: 0.2f, Color.White);
        last = at;
        sinceTouch = 0;
    }

    public void OnUpdate()
    {
        if (sinceTouch >= FadeSeconds) return;
        sinceTouch += Stage.Time.Delta;
        mask.Fill(Color.Black, sinceTouch >= FadeSeconds ? 1 : 0.02f);
        Foil.SetPicture("_Paint", mask.Picture);
    }
}
