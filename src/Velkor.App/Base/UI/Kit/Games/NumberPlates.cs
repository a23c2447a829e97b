using SkiaSharp;
using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>A number on plates, one for each digit. A plate that changes falls over the one before it.</summary>
public sealed class NumberPlates : Graphic, IWritten
{
    const float Shape = 0.7f, PointShape = 0.3f, Gap = 0.07f, FallsIn = 0.24f, Shadow = 6;

    static readonly RunSlot<LookCache<(char, Color)>> looks = new();
    static readonly MotionProperty<NumberPlates, float> fall = new(static plates => plates.fallen, static (plates, fallen) => plates.Set(ref plates.fallen, fallen));
    static readonly Color plate = Color.Parse("#0B1512");

    string text = "", before = "";
    float fallen = 1;

    internal float Height { get; init; }

    string IWritten.PlainText => text;

    public string Text
    {
        get => text;
        set
        {
            if (value == text) return;
            (before, fallen) = (text, 1);
            Set(ref text, value);
            var width = value.Sum(WidthOf) + Gap * Height * Math.Max(0, value.Length - 1);
            Owner.Sized(width, Height).Asks(width, Height);
        }
    }

    /// <summary>Shows another number; only the plates that differ fall.</summary>
    public void Turn(string number)
    {
        if (number == text) return;
        Text = number;
        if (Kit.WantsCalm) return;
        fallen = 0;
        Owner.GetOrAdd<Motions>().Start(this, fall, 1f, FallsIn, Easing.QuadraticIn);
    }

    float WidthOf(char sign) => Height * (char.IsPunctuation(sign) ? PointShape : Shape);

    protected override float Bleed => Shadow;

    protected override void Draw(DrawPen pen)
    {
        var x = 0f;
        for (var i = 0; i < text.Length; i++)
        {
            var box = SKRect.Create(x, 0, WidthOf(text[i]), Height);
            // numbers grow and shrink at their left end
            var old = i + before.Length - text.Length;
            var isFalling = fallen < 1 && (old < 0 || before[old] != text[i]);
            if (isFalling && old >= 0) DrawPlate(pen, box, before[old]);
            var save = pen.Canvas.Save();
            if (isFalling) pen.Canvas.Scale(1, Math.Max(0.02f, fallen), x, 0);
            DrawPlate(pen, box, text[i]);
            pen.Canvas.RestoreToCount(save);
            x += box.Width + Gap * Height;
        }
    }

    // a board has hundreds of them
    void DrawPlate(DrawPen pen, SKRect box, char sign) =>
        looks.Get(static () => new()).Draw(pen, SKRect.Inflate(box, Shadow, Shadow), (sign, Color), (canvas, size) => DrawPlate(canvas, size, sign));

    void DrawPlate(SKCanvas canvas, SKSize size, char sign)
    {
        var (box, corner) = (new SKRect(Shadow, Shadow, size.Width - Shadow, size.Height - Shadow), Height * 0.09f);
        using var paint = new SKPaint { IsAntialias = true, ColorF = Color.Black.ToSkia(0.35f) };
        using (var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Shadow / 3))
        {
            paint.MaskFilter = soft;
            canvas.DrawRoundRect(SKRect.Create(box.Left, box.Top + 2, box.Width, box.Height), corner, corner, paint);
            paint.MaskFilter = null;
        }
        Fill(box, plate);
        Fill(SKRect.Create(box.Left, box.Top, box.Width, box.Height / 2), Color.White.WithAlpha(0.09f));
        using var drawn = TextLayout.Create(RichText.Plain($"{sign}"), new TextStyle { Size = Height * 0.82f, Weight = Kit.Bold, Color = Color.ToBytes(), LineHeight = 1 });
        drawn.Draw(canvas, box.MidX - drawn.Size.Width / 2, box.MidY - drawn.Size.Height / 2, 1);
        // where it folds
        Fill(SKRect.Create(box.Left, box.MidY, box.Width, Height * 0.018f), plate.WithAlpha(0.4f));

        void Fill(SKRect part, Color color)
        {
            paint.ColorF = color.ToSkia();
            canvas.DrawRoundRect(part, Math.Min(corner, part.Height / 2), Math.Min(corner, part.Height / 2), paint);
        }
    }
}

public static partial class Kit
{
    /// <summary>A number that changes for everybody, on plates: scores, places, points. See <see cref="NumberPlates.Turn"/>.</summary>
    public static NumberPlates AddPlates(this SceneObject parent, string number, float height, Color? color = null) =>
        parent.New("Plates").Add(new NumberPlates { Height = height, Color = color ?? Color.White }).With(number);

    static NumberPlates With(this NumberPlates plates, string number)
    {
        plates.Text = number;
        return plates;
    }
}
