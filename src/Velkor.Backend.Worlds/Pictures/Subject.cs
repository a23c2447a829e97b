using SkiaSharp;
using Velkor.Backend.Pictures.Athletes;
using Velkor.Backend.Pictures.Creatures;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures;

/// <summary>Draws whoever a card is about, whatever kind of being that is.</summary>
internal static class Subject
{
    /// <summary>A portrait around the point between the eyes. At scale 1 it is 520 wide and reaches from 190 above the point to 440 below it.</summary>
    public static void DrawPortrait(SKCanvas canvas, Person person, float x, float y, float scale)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        if (IsAthlete(person))
            Bust.Draw(canvas, person);
        else
        {
            // Creatures have no shoulders: they hang a little lower, where a portrait's middle is.
            canvas.Translate(0, 40);
            DrawCreature(canvas, person);
        }
        canvas.Restore();
    }

    public static bool IsAthlete(Person person) => person.Kind is Kind.Woman or Kind.Man;

    public static void DrawCreature(SKCanvas canvas, Person person)
    {
        switch (person.Kind)
        {
            case Kind.Moth: Moth.Draw(canvas, person); break;
            case Kind.Medusa: Medusa.Draw(canvas, person); break;
            case Kind.Blossom: Blossom.Draw(canvas, person); break;
            default: throw new ArgumentException($"{person.Name} is no creature but a {person.Kind}", nameof(person));
        }
    }

    /// <summary>The whole figure in motion, as large as the box allows.</summary>
    /// <param name="occasion">Chooses among the poses that suit the person.</param>
    public static void DrawAction(SKCanvas canvas, Person person, string occasion, SKRect box, Lighting lighting)
    {
        if (IsAthlete(person))
        {
            InAction(canvas, person, occasion, box, pose => Figure.Draw(canvas, person, pose, lighting, person.LeftHanded));
            return;
        }
        canvas.Save();
        canvas.Translate(box.MidX, box.MidY);
        canvas.Scale(Math.Min(box.Width, box.Height) / 500);
        DrawCreature(canvas, person);
        canvas.Restore();
    }

    /// <summary>Draws something over an athlete's figure, in the figure's own space.</summary>
    public static void InAction(SKCanvas canvas, Person person, string occasion, SKRect box, Action<Pose> draw)
    {
        Pose pose = Figure.PoseOf(person, occasion);
        SKRect body = pose.Bounds;
        // Hands and feet may leave the box a little, so that wide poses don't come out small.
        float scale = Math.Min(box.Height / body.Height, box.Width * 1.08f / body.Width);
        canvas.Save();
        canvas.Translate(box.MidX, box.MidY);
        canvas.Scale(person.LeftHanded ? -scale : scale, scale);
        canvas.Translate(-body.MidX, -body.MidY);
        draw(pose);
        canvas.Restore();
    }
}
