using System.Numerics;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>One thing that was won, such as a trophy: it rises into the light, with its name below.</summary>
sealed class ThingStep : CelebrationStep
{
    public required string Heading { get; init; }
    public required string Name { get; init; }
    public string? Address { get; init; }
    public float Corner { get; init; }

    SceneObject thing = null!;

    public override Task<bool> Prepare(CancellationToken token)
    {
        Owner.AddTitle(Heading, TypeSize.Display, TextAlign.Centre).Owner.Top(96, 150);
        var picture = Owner.AddPicture("Thing", Corner);
        thing = picture.Owner;
        thing.At(Point.Centre, 480, 480, 0, CelebrationRoom.Middle.Y);
        picture.Show(Address);
        Owner.AddTitle(Name, TypeSize.Headline, TextAlign.Centre).Owner.At(Point.Centre, 690, 70, 0, -250);
        return Task.FromResult(true);
    }

    public override async Task Play(CancellationToken token)
    {
        Room.Shine(Color.Parse("#FFD066").WithAlpha(0.6f));
        thing.Transform.Scale = new Vector3(0.5f, 0.5f, 1);
        thing.ScaleTo(1, 0.5f, Easing.BackOut);
        await Press(token);
    }
}
