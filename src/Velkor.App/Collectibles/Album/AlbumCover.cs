using SkiaSharp;
using Velkor.Collectibles;
using Velkor.Engine.Text;

namespace Velkor.UI;

/// <summary>An album that somebody has put together: bound in cloth, with a window for the card that stands for it, and its title on a label.</summary>
public sealed class AlbumCover : Graphic
{
    /// <summary>The height of an album to its width.</summary>
    public const float Shape = 1.34f;

    const float Spine = 0.1f, Corner = 0.035f, Pages = 6;
    static readonly RunSlot<LookCache<Color>> looks = new();
    static readonly Color corners = Color.Parse("#D9A441");

    static readonly Color[] cloths =
    [
        Color.Parse("#8E2F3C"), Color.Parse("#1F5F7A"), Color.Parse("#2F6B45"), Color.Parse("#5B3A86"), Color.Parse("#A85A22"), Color.Parse("#31406E"), Color.Parse("#7C6A2A"), Color.Parse("#7A3468"),
    ];

    CardPlace card = null!;
    SceneObject window = null!, label = null!;
    Label title = null!;
    float width;

    internal static AlbumCover Make(SceneObject item, float width)
    {
        var made = item.Add(new AlbumCover { width = width });
        made.window = item.AddPanel("Window", Color.Black.WithAlpha(0.3f), width * 0.03f);
        made.card = made.window.New("Card").Fill(width * 0.025f, width * 0.025f, width * 0.025f, width * 0.025f).Add<CardPlace>();
        made.label = item.AddPaper(PaperCut.Plain, 3).At(Point.Bottom, width * 0.76f, width * 0.3f, width * 0.05f, width * 0.09f);
        made.title = made.label.AddTitle("", width * 0.115f, TextAlign.Centre);
        (made.title.MaxLines, made.title.Overflow, made.title.SmallestFontSize) = (2, TextOverflow.Ellipsis, width * 0.07f);
        made.title.Owner.Fill(width * 0.03f, 2, width * 0.03f, 2);
        return made;
    }

    /// <param name="id">Each album keeps the cloth that its id has drawn.</param>
    /// <param name="name">Without one the window is larger: where the title stands elsewhere.</param>
    /// <param name="featured">None leaves the window empty.</param>
    public void Show(string id, string name, CollectibleModel? featured)
    {
        Color = cloths[id.Sum(static sign => sign) % cloths.Length];
        title.Text = name;
        label.SetActive(name != "");
        var inner = width * (name == "" ? 0.72f : 0.56f);
        window.At(Point.Top, inner + width * 0.05f, inner * CardPlace.Shape + width * 0.05f, width * 0.05f, -width * 0.08f);
        card.Show(featured);
    }

    protected override float Bleed => 30;

    protected override void Draw(DrawPen pen)
    {
        pen.CastShadow(pen.Box, pen.Box.Width * Corner, 14);
        looks.Get(static () => new()).Draw(pen, SKRect.Create(pen.Box.Width + Pages, pen.Box.Height + Pages), Color, Draw);
    }

    void Draw(SKCanvas canvas, SKSize size)
    {
        var box = SKRect.Create(size.Width - Pages, size.Height - Pages);
        var (corner, spine) = (box.Width * Corner, box.Width * Spine);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        // the pages look out at the right and below
        for (var i = 3; i > 0; i--)
        {
            paint.ColorF = (i % 2 == 0 ? PaperTone.Dark : PaperTone.Stock).ToSkia();
            canvas.DrawRoundRect(SKRect.Create(8, 5, box.Width - 8 + i * 2, box.Height - 5 + i * 2), corner, corner, paint);
        }
        using var round = new SKRoundRect(box, corner);
        canvas.ClipRoundRect(round, antialias: true);
        using (var cloth = SKShader.CreateLinearGradient(new(0, 0), new(box.Width, box.Height), [Color.Lerp(Color, Color.White, 0.16f).ToSkia(), Color.ToSkia(), Color.Lerp(Color, Color.Black, 0.36f).ToSkia()],
            SKColorSpace.CreateSrgb(), [0, 0.45f, 1], SKShaderTileMode.Clamp))
        {
            paint.Shader = cloth;
            canvas.DrawRect(box, paint);
            paint.Shader = null;
        }
        paint.ColorF = Color.Black.ToSkia(0.26f);
        canvas.DrawRect(new SKRect(0, 0, spine, box.Height), paint);
        paint.ColorF = Color.White.ToSkia(0.2f);
        canvas.DrawRect(new SKRect(spine, 0, spine + 2, box.Height), paint);
        DrawCorner(canvas, box, box.Top, 1);
        DrawCorner(canvas, box, box.Bottom, -1);
    }

    static void DrawCorner(SKCanvas canvas, SKRect box, float y, int down)
    {
        var size = box.Width * 0.13f;
        using var builder = new SKPathBuilder();
        builder.MoveTo(box.Right, y);
        builder.LineTo(box.Right - size, y);
        builder.LineTo(box.Right, y + down * size);
        builder.Close();
        using var metal = builder.Detach();
        using var paint = new SKPaint { IsAntialias = true, ColorF = corners.ToSkia() };
        canvas.DrawPath(metal, paint);
        (paint.ColorF, paint.StrokeWidth) = (Color.White.ToSkia(0.55f), 1.5f);
        canvas.DrawLine(box.Right - size, y, box.Right, y + down * size, paint);
    }
}

public static partial class Kit
{
    /// <summary>An album as it stands on a shelf.</summary>
    public static AlbumCover AddAlbum(this SceneObject parent, float width) =>
        AlbumCover.Make(parent.New("Album").Sized(width, width * AlbumCover.Shape).Asks(width, width * AlbumCover.Shape), width);
}
