using SkiaSharp;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Textures;

namespace Velkor.UI;

/// <summary>
/// A small card as it lies somewhere: with its edge, its shadow and the copies below it; or, where it is still missing, its faint print. All of it is
/// one graphic, since a page shows dozens.
/// </summary>
public sealed class CardPlace : Graphic, ISizeWatcher
{
    /// <summary>The height of a card to its width.</summary>
    public const float Shape = CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth;

    /// <summary>How far the shadow of a card that lies reaches, and what stands on its rim.</summary>
    public const float Surroundings = 2 * Shadow;

    const float Corner = CollectibleFactory.FaceCorner / CollectibleFactory.FaceWidth;
    const int SmallPictureWidth = 368, MostCopiesSeen = 3;
    const float CopyStep = 4, TagHeight = 34, TagPadding = 12, TagStandsOut = 10, Shadow = 9, Contact = 2, FadesIn = 0.15f;

    /// <summary>On a smaller print a number would hide the face.</summary>
    const float SmallestNumbered = 100;

    static readonly RunSlot<SKColorFilter> printTones = new();
    static readonly MotionProperty<CardPlace, float> appearance = new(static place => place.seen, static (place, seen) => place.Set(ref place.seen, seen));

    readonly HeldPicture front, back;
    TaskCompletionSource<(bool Success, string? Error)>? loading;
    CollectibleModel? card;
    TextLayout? tagText, nameText;
    Routine? waiting;
    string tag = "";
    int copies;
    float lift = 1, seen = 1, nameWidth;
    bool isPrint, showsBack, showsTag = true;

    public CardPlace() => (front, back) = (new(this, OnPictureChanged), new(this, OnPictureChanged));

    /// <summary>How far it is above the ground; one is lying.</summary>
    public float Lift { get => lift; set => Set(ref lift, value); }

    /// <summary>Whether its count, or its number where it is missing, stands on its rim.</summary>
    public bool ShowsTag { get => showsTag; set => Set(ref showsTag, value); }

    /// <summary>Which of its sides is seen.</summary>
    public bool ShowsBack
    {
        get => showsBack;
        set
        {
            Set(ref showsBack, value);
            Fetch();
        }
    }

    public CollectibleModel? Card => card;
    public bool IsPrint => card is not null && isPrint;

    /// <summary>Ends when its picture is there, or cannot be had.</summary>
    public Task<(bool Success, string? Error)> Loading => loading?.Task ?? Task.FromResult<(bool, string?)>((Side.Picture is not null, null));

    /// <summary>Shows a card with so many copies; none leaves the place empty.</summary>
    public void Show(CollectibleModel? shown, int number = 1) => Show(shown, false, number, number > 1 ? $"×{number}" : "");

    /// <summary>Shows where a card belongs that is not there yet.</summary>
    public void ShowPrint(CollectibleModel shown) => Show(shown, true, 0,
        shown.Availability == AvailabilityState.ComingSoon ? I2Loc.Get("Common/Coming Soon") : shown.CheckListNum > 0 ? I2Loc.Get("Cards/NUMBER", $"{shown.CheckListNum}") : "");

    /// <summary>Gives back what it holds.</summary>
    public void Clear()
    {
        card = null;
        front.Release();
        back.Release();
        EndLoading(false, null);
        Forget(ref tagText);
        Forget(ref nameText);
        MarkLook();
    }

    void Show(CollectibleModel? shown, bool asPrint, int number, string text)
    {
        if (shown is null)
        {
            Clear();
            return;
        }
        if (card?.Image != shown.Image) Clear();
        (card, isPrint, copies) = (shown, asPrint, number);
        if (text != tag) Forget(ref tagText);
        tag = text;
        Fetch();
        MarkLook();
    }

    /// <summary>Begins to fetch the other side before it is seen.</summary>
    public void Prepare(bool backSide)
    {
        if (card is null) return;
        if (Transform.Width <= 0)
        {
            // a place that is used again may get the size that it had before, and is then told nothing
            if (IsRunning) Restart(ref waiting, async token =>
            {
                await Wait.EndOfFrame(token);
                if (Transform.Width > 0) Prepare(backSide);
            });
            return;
        }
        var isSmall = Transform.Width * Stage.PixelScale <= SmallPictureWidth;
        var key = (backSide, isSmall) switch
        {
            (false, true) => CollectibleModel.Property.Image_FrontSmall,
            (false, false) => CollectibleModel.Property.Image_FrontNormal,
            (true, true) => CollectibleModel.Property.Image_BackSmall,
            _ => CollectibleModel.Property.Image_BackNormal,
        };
        (backSide ? back : front).Show(card.GetPropertyFieldValue(key) as string, new PictureSize((int)(Transform.Width * Stage.PixelScale), (int)(Transform.Height * Stage.PixelScale)));
    }

    HeldPicture Side => showsBack ? back : front;

    void Fetch()
    {
        if (card is null) return;
        if (Side.Picture is null) loading ??= new();
        Prepare(showsBack);
        seen = Side.Picture is null ? 0 : 1;
    }

    // a group above gives the size only at the end of the frame
    public void OnSizeChanged() => Prepare(showsBack);

    void OnPictureChanged(bool isAtHand)
    {
        MarkLook();
        if (Side.Picture is not null) EndLoading(true, null);
        else if (Side.HasFailed) EndLoading(false, $"There is no picture of {card?.Id}");
        if (isAtHand) seen = 1;
        else if (seen < 1) Owner.GetOrAdd<Motions>().Start(this, appearance, 1f, FadesIn);
    }

    void EndLoading(bool isShown, string? error)
    {
        var ended = loading;
        loading = null;
        ended?.TrySetResult((isShown, error));
    }

    protected override float Bleed => Math.Max(2 * Shadow * Math.Max(1, lift), TagStandsOut + 8);

    protected override bool IsVisible => card is not null && base.IsVisible;

    protected override void Draw(DrawPen pen)
    {
        var (box, corner) = (pen.Box, pen.Box.Width * Corner);
        if (isPrint) DrawPrint(pen, box, corner);
        else DrawCard(pen, box, corner);
        if (showsTag && tag != "" && !showsBack && (!isPrint || box.Width >= SmallestNumbered)) DrawTag(pen, box);
    }

    void DrawCard(DrawPen pen, SKRect box, float corner)
    {
        pen.CastShadow(box, corner, Shadow * lift);
        pen.CastShadow(box, corner, Contact);
        for (var i = Math.Min(copies, MostCopiesSeen) - 1; i > 0; i--)
        {
            var below = box;
            below.Offset(i * CopyStep, i * CopyStep);
            pen.Canvas.DrawRoundRect(below, corner, corner, pen.Fill(PaperTone.Stock));
            pen.Canvas.DrawRoundRect(SKRect.Inflate(below, -0.75f, -0.75f), corner, corner, pen.Stroke(Color.Black.WithAlpha(0.28f), 1.5f));
        }
        if (seen < 1 || Side.Picture is null) DrawBlank(pen, box, corner);
        if (Side.Picture is { } face) pen.DrawPicture(face, box, corner, Color.White.WithAlpha(seen) * Color);
        pen.Canvas.DrawRoundRect(SKRect.Inflate(box, -0.75f, -0.75f), corner, corner, pen.Stroke(Color.White.WithAlpha(0.2f), 1.5f));
    }

    void DrawPrint(DrawPen pen, SKRect box, float corner)
    {
        pen.Canvas.DrawRoundRect(box, corner, corner, pen.Fill(Color.Lerp(PaperTone.Print, PaperTone.Dark, 0.6f)));
        if (Side.Picture is { } face) pen.DrawPicture(face, box, corner, Color.White.WithAlpha(seen) * Color, printTones.Get(MakePrintTones));
        else if (Side.HasFailed) DrawName(pen, box);
        pen.Canvas.DrawRoundRect(SKRect.Inflate(box, -1, -1), corner, corner, pen.Stroke(Theme.Paper.Line.WithAlpha(0.55f), 2));
    }

    // light and dark of the card's own drawing become two tones of the paper
    static SKColorFilter MakePrintTones()
    {
        var (from, to) = (PaperTone.Print, Color.Lerp(PaperTone.Lit, PaperTone.Dark, 0.35f));
        return SKColorFilter.CreateColorMatrix([.. Row(from.R, to.R), .. Row(from.G, to.G), .. Row(from.B, to.B), 0, 0, 0, 1, 0]);

        static float[] Row(float dark, float light) => [0.30f * (light - dark), 0.59f * (light - dark), 0.11f * (light - dark), 0, dark];
    }

    /// <summary>What is seen while the picture is on its way, or when it cannot be had.</summary>
    void DrawBlank(DrawPen pen, SKRect box, float corner)
    {
        pen.Canvas.DrawRoundRect(box, corner, corner, pen.Fill(PaperTone.Stock));
        if (Side.HasFailed) DrawName(pen, box);
    }

    void DrawName(DrawPen pen, SKRect box)
    {
        var room = box.Width - 2 * Space.Half;
        if (nameWidth != room) Forget(ref nameText);
        nameWidth = room;
        nameText ??= TextLayout.Create(RichText.Plain(card!.FullName), new TextStyle { Size = TypeSize.Small, Weight = Kit.Bold, Color = Theme.Paper.Text.ToBytes() }, room, TextAlign.Centre, 4, TextOverflow.Ellipsis);
        nameText.Draw(pen.Canvas, Space.Half, (box.Height - nameText.Size.Height) / 2, pen.Alpha);
    }

    void DrawTag(DrawPen pen, SKRect box)
    {
        var (ground, ink) = isPrint ? (Color.Lerp(PaperTone.Lit, PaperTone.Dark, 0.3f), Theme.Paper.QuietText) : (Theme.Current.Background, Theme.Current.Text);
        tagText ??= TextLayout.Create(RichText.Plain(tag), new TextStyle { Size = TypeSize.Small, Weight = isPrint ? Kit.Regular : Kit.Bold, Color = ink.ToBytes() });
        var width = Math.Max(TagHeight, tagText.Size.Width + 2 * TagPadding);
        var plate = SKRect.Create(box.Right + TagStandsOut - width, box.Bottom + TagStandsOut - TagHeight, width, TagHeight);
        if (!isPrint) pen.CastShadow(plate, TagHeight / 2, 3);
        pen.Canvas.DrawRoundRect(plate, TagHeight / 2, TagHeight / 2, pen.Fill(ground));
        if (isPrint) pen.Canvas.DrawRoundRect(SKRect.Inflate(plate, -1, -1), TagHeight / 2, TagHeight / 2, pen.Stroke(Theme.Paper.Line.WithAlpha(0.55f), 2));
        tagText.Draw(pen.Canvas, plate.MidX - tagText.Size.Width / 2, plate.MidY - tagText.Size.Height / 2, pen.Alpha);
    }

    static void Forget(ref TextLayout? text)
    {
        text?.Dispose();
        text = null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Clear();
    }
}

public static partial class Kit
{
    /// <summary>Makes a place for a card of this width, in a row, a column or wherever it is put.</summary>
    public static CardPlace AddCardPlace(this SceneObject parent, float width) =>
        parent.New("Card").Sized(width, width * CardPlace.Shape).Asks(width, width * CardPlace.Shape).Add<CardPlace>();
}
