using System.Numerics;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>One thing that was won, such as a trophy or a face for the profile: it rises into the light, with its name below.</summary>
sealed class ThingStep : CelebrationStep
{
    const float Size = 480;

    SceneObject thing = null!;

    public required string Heading { get; init; }
    public required string Name { get; init; }
    public required string? Address { get; init; }

    /// <summary>Stands below the name.</summary>
    public string Words { get; init; } = "";
    public required Sound Sound { get; init; }

    /// <summary>Shows it on the profile; none for what has no place there.</summary>
    public Func<Task<bool>>? PutOn { get; init; }

    public override Task<bool> Prepare(CancellationToken token)
    {
        Owner.AddTitle(Heading, TypeSize.Display, TextAlign.Centre).Owner.Top(180, 130, Space.Two, Space.Two);
        thing = Owner.AddThing(Address, Size, Size, Point.Centre, 0, CelebrationRoom.Middle.Y - 20, above: 24).Owner;
        Owner.AddTitle(Name, TypeSize.Headline, TextAlign.Centre).Owner.At(Point.Centre, 686, 130, 0, Words == "" ? -270 : -258);
        if (Words != "") Owner.AddText(Words, align: TextAlign.Centre).Owner.At(Point.Centre, 640, 90, 0, -356);
        return Task.FromResult(true);
    }

    public override async Task Play(CancellationToken token)
    {
        var gold = Color.Parse("#FFD066");
        Room.Shine(gold.WithAlpha(0.6f));
        Sounds.Play(Sound);
        var place = thing.Transform.AnchoredPosition;
        thing.Transform.AnchoredPosition = place - new Vector2(0, 160);
        thing.FlyTo(place, 0.5f, Easing.BackOut);
        thing.GrowFrom(0.5f, 0.5f);
        await Pause(0.3, token);
        Room.Celebrate(gold, 90);
        AddEnd(Owner);
        AddPutOn(Owner, PutOn);
        await Press(token);
    }
}
