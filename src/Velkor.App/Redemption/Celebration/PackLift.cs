using System.Numerics;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>
/// A pack rises from where it lies and it grows dark around it, while it is being opened: so a celebration begins where the person has pressed. The room
/// takes over from it without a seam.
/// </summary>
sealed class PackLift : Component
{
    const float Rises = 0.14f, Returns = 0.3f, Patience = 1.5f;

    static readonly Color night = Color.Parse("#1A0F1C");

    readonly TaskCompletionSource risen = new();
    Thing lying = null!;
    Panel dark = null!;
    SceneObject pack = null!;
    SceneObject? patience;
    Vector2 from;
    float width, turn;
    bool isCalm;

    /// <summary>Ends when it is where the room will have it.</summary>
    public Task Risen => risen.Task;

    public static PackLift Make(SceneObject parent, Thing lying, bool isCalm)
    {
        var item = parent.New("Lifted pack").Fill();
        var lift = item.Add(new PackLift { lying = lying, isCalm = isCalm });
        lift.dark = item.New("Dark").Fill().Add(new Panel { Color = night.WithAlpha(0) });
        lift.dark.ColorTo(night, Rises);
        lift.BuildPack();
        if (isCalm) lift.pack.FadeTo(1, Rises, ended: () => lift.risen.TrySetResult());
        else lift.Rise();
        lift.Run(lift.ShowPatience);
        return lift;
    }

    void BuildPack()
    {
        var size = SealedPack.Size;
        pack = Owner.New("Pack").At(Point.Centre, size.X, size.Y, 0, SealedPack.Height);
        // what is at hand was made for a smaller place
        pack.Add(new Image { Picture = lying.Picture?.Share(), Mode = ImageMode.Fit, Shadow = 30, Color = lying.Picture is null ? Color.Clear : Color.White });
        pack.AddThing(lying.Address, size.X, size.Y, Point.Centre, above: 0);
        pack.Add<Group>().Alpha = isCalm ? 0 : 1;
    }

    void Rise()
    {
        var place = SeenPlace.Of(lying.Owner, Owner);
        (from, width, turn) = (place.Middle, place.Size.X / SealedPack.Size.X, place.Degrees);
        (pack.Transform.AnchoredPosition, pack.Transform.Scale, pack.Transform.EulerDegrees) = (from, new Vector3(width, width, 1), new Vector3(0, 0, turn));
        lying.Owner.GetOrAdd<Group>().Alpha = 0;
        Sounds.Play(Sound.Creak);
        Move(new Vector2(0, SealedPack.Height), 1, 0, Rises, Easing.CubicOut, () => risen.TrySetResult());
    }

    void Move(Vector2 to, float scale, float degrees, float seconds, Func<float, float> easing, Action? ended = null)
    {
        pack.MoveTo(to, seconds, easing);
        pack.ScaleTo(scale, seconds, easing);
        pack.TurnTo(new Vector3(0, 0, degrees), seconds, easing, ended);
    }

    async Task ShowPatience(CancellationToken token)
    {
        await Wait.Seconds(Patience, token);
        patience = Owner.AddSpinner(speaks: true).Owner.At(Point.Centre, Space.Six, Space.Six, 0, -396);
    }

    /// <summary>The pack was not opened, and goes back to where it lay.</summary>
    public void PutBack()
    {
        patience.Live()?.Destroy();
        dark.ColorTo(night.WithAlpha(0), Returns);
        if (isCalm) pack.FadeTo(0, Returns, ended: End);
        else Move(from, width, turn, Returns, Easing.CubicInOut, End);
    }

    /// <summary>The room is there, with the same pack at the same place: first its lights are seen, then its pack.</summary>
    public void GiveWay(SealedPack? same)
    {
        same?.IsHeld = true;
        // the words of the room stand where it turns
        patience.Live()?.Destroy();
        Owner.MoveToFront();
        dark.ColorTo(night.WithAlpha(0), 0.2f, ended: () => pack.FadeTo(0, 0.12f, ended: () =>
        {
            same?.IsHeld = false;
            End();
        }));
    }

    void End()
    {
        // it may have been put back before it had risen
        risen.TrySetResult();
        if (lying.Live() is { } thing) thing.Owner.GetOrAdd<Group>().Alpha = 1;
        Owner.Destroy();
    }
}
