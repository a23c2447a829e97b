using SkiaSharp;
using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures.Athletes;

/// <summary>An athlete from the chest up. The origin lies between the eyes; the picture reaches from -260 to 260, and from -190 down to 420.</summary>
internal static class Bust
{
    public static void Draw(SKCanvas canvas, Person person)
    {
        Look look = Look.Of(person);
        var hair = new Hair(look);
        var face = new Face(look);
        hair.DrawBehind(canvas);
        Torso.Draw(canvas, look, person.Club);
        canvas.Save();
        // A little tilt of the head takes the passport photograph out of it.
        canvas.RotateDegrees(look.Brow * 3.5f, 0, 150);
        face.Draw(canvas);
        if (look.Headwear == Headwear.None)
            hair.DrawInFront(canvas);
        else
            Hats.Draw(canvas, look, face, person.Club);
        if (look.Shades)
            Hats.DrawShades(canvas, look, person.Club);
        canvas.Restore();
        if (person.LeftHanded)
            canvas.Scale(-1, 1);
        Props.Draw(canvas, look, person.Club);
    }
}
