using System.Numerics;
using Velkor.Engine.Text;
using Velkor.Textures;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>So and so many of something.</summary>
/// <param name="Term">The term for what is counted.</param>
/// <param name="Of">"coin", "gem" or "ticket"; none for points, which can't be held.</param>
sealed record Amount(int Count, string Term, string? Of = null);

/// <summary>An amount as a heap that grows, with its number below. Several stand side by side.</summary>
sealed class AmountHeap : Component
{
    const int Heaps = 4;

    /// <summary>In which it is written what was counted.</summary>
    internal static readonly Color Gold = Color.Parse("#FFD98A");

    Amount amount = null!;
    Label number = null!;
    Thing? heap;
    Particles? falling;
    Picture? thing;
    int shownSize = 1;

    public bool Falls { set => falling?.Rate = value ? 34 : 0; }

    string? ThingAddress => URLs.GetPropImageUrl(amount.Of);
    string HeapAddress => URLs.GetStoreProductImageUrl($"{amount.Of}s-{shownSize}")!;

    public static async Task<AmountHeap> Make(SceneObject room, Amount amount, int index, int all, CancellationToken token)
    {
        var width = 700f / all;
        // what stands beside others is smaller, and its words nearer to it
        var size = all == 1 ? 1 : 0.6f;
        var place = room.New("Amount").At(Point.Centre, width, 900, (index - (all - 1) / 2f) * width);
        var made = place.Add(new AmountHeap { amount = amount });
        if (amount.Of is null)
        {
            var medal = place.AddSticker(I2Loc.Get("Rewards/XP_SHORT"), all == 1 ? 400 : 190, Point.Centre, 0, 100 * size);
            (medal.Get<Sticker>()!.Color, medal.GetBelow<Label>()!.Color) = (Color.Parse("#D9921F"), Theme.Paper.Text);
        }
        else
        {
            made.heap = place.AddThing(made.HeapAddress, 470 * size, 470 * size, Point.Centre, 0, 100 * size, above: 20 * size);
            made.thing = (await TextureManager.Existing.FetchTextureAsync(made.ThingAddress, token, size: new(96, 96))).Texture;
            token.ThrowIfCancellationRequested();
            made.falling = place.New("Falling").At(Point.Centre, 0, 0, 0, 560 * size).Add(new Particles
            {
                Picture = made.thing?.Share(), Area = new(190 * size, 20), Life = new(0.48f, 0.58f), Size = new(62 * size, 84 * size), Speed = new(500 * size, 760 * size),
                Direction = new(266, 274), Pull = new(0, -1500 * size), Spin = new(-300, 300), Colors = new Curve<Color>(Color.White).Hold(0.9f).To(Color.Clear, 1),
            });
        }
        made.number = place.AddTitle("0", 150 * size, TextAlign.Centre).OneLine();
        // beside others a long one gets smaller: it is never cut
        made.number.SmallestFontSize = all == 1 ? TypeSize.Display : TypeSize.Body;
        made.number.Style = made.number.Style with { TabularFigures = true };
        made.number.Owner.At(Point.Centre, width - Space.One, 170 * size, 0, -250 * size);
        var words = place.AddText(I2Loc.GetPlural(amount.Term, amount.Count), all == 1 ? TypeSize.Title : TypeSize.Small, Gold, TextAlign.Centre, Kit.Bold);
        (words.MaxLines, words.Place, words.SmallestFontSize) = (2, TextPlace.Top, 20);
        words.Owner.At(Point.Centre, width - Space.One, 80, 0, -340 * size - 32);
        return made;
    }

    /// <summary>Shows what has been counted so far, from 0 to 1.</summary>
    public void Show(float counted)
    {
        number.Text = UIUtility.FormatRoundedNumber((int)(amount.Count * counted));
        if (heap is null || Math.Min(Heaps, 1 + (int)(counted * Heaps)) is var size && size <= shownSize) return;
        shownSize = size;
        heap.Show(HeapAddress);
        if (Kit.WantsCalm) return;
        heap.Transform.Scale = new Vector3(1.1f, 0.92f, 1);
        heap.Owner.ScaleTo(1, 0.25f, Easing.BackOut);
    }

    protected override void OnDestroy()
    {
        if (thing is not null) TextureManager.Existing.FreeTexture(ThingAddress, thing);
    }
}
