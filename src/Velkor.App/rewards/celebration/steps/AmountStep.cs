using System.Numerics;
using Velkor.Engine.Text;
using Velkor.Textures;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>Coins, gems or points: they fall onto a heap while their number counts up.</summary>
sealed class AmountStep : CelebrationStep
{
    const float CountsIn = 1.2f;
    const int Heaps = 4;

    static readonly Color gold = Color.Parse("#FFD98A");

    Label number = null!;
    Thing? heap;
    Particles falling = null!;
    Picture? thing;

    public required int Amount { get; init; }

    /// <summary>The term for what is counted.</summary>
    public required string Term { get; init; }

    /// <summary>"coin" or "gem"; none for points, which can't be held.</summary>
    public string? Of { get; init; }

    string? ThingAddress => URLs.GetPropImageUrl(Of);

    public override async Task<bool> Prepare(CancellationToken token)
    {
        if (Of is null)
        {
            var medal = Owner.AddSticker(I2Loc.Get("Rewards/XP_SHORT"), 400, Point.Centre, 0, 100);
            medal.Get<Sticker>()!.Color = Color.Parse("#D9921F");
        }
        else heap = Owner.AddThing(HeapAddress(1), 470, 470, Point.Centre, 0, 100, above: 20);
        if (Of is not null) thing = (await TextureManager.Existing.FetchTextureAsync(ThingAddress, token, size: new(96, 96))).Texture;
        token.ThrowIfCancellationRequested();
        falling = Owner.New("Falling").At(Point.Centre, 0, 0, 0, 560).Add(new Particles
        {
            Picture = thing?.Share(), Area = new(190, 20), Life = new(0.48f, 0.58f), Size = new(62, 84), Speed = new(500, 760), Direction = new(266, 274),
            Pull = new(0, -1500), Spin = new(-300, 300), Colors = new Curve<Color>(Color.White).Hold(0.9f).To(Color.Clear, 1),
        });
        number = Owner.AddTitle("0", 150, TextAlign.Centre).OneLine();
        number.SmallestFontSize = TypeSize.Display;
        number.Style = number.Style with { TabularFigures = true };
        number.Owner.At(Point.Centre, 700, 170, 0, -250);
        Owner.AddText(I2Loc.Get(Term), TypeSize.Title, gold, TextAlign.Centre, Kit.Bold).Owner.At(Point.Centre, 600, 56, 0, -352);
        return true;
    }

    string? HeapAddress(int size) => Of is null ? null : URLs.GetStoreProductImageUrl($"{Of}s-{size}");

    public override async Task Play(CancellationToken token)
    {
        Room.Shine(Color.Parse("#FFB84A").WithAlpha(0.5f));
        falling.Rate = Of is null || Room.IsCalm ? 0 : 34;
        var (shownSize, tenths) = (1, 0);
        await Count(CountsIn, share =>
        {
            var counted = Easing.CubicOut(share);
            number.Text = UIUtility.FormatRoundedNumber((int)(Amount * counted));
            if (share < 1 && (int)(counted * 10) > tenths) Sounds.Play(Sound.Coin, tenths = (int)(counted * 10));
            if (Math.Min(Heaps, 1 + (int)(counted * Heaps)) is var size && size > shownSize) Grow(shownSize = size);
        }, token);
        falling.Rate = 0;
        Sounds.Play(Sound.LastCoin);
        AddEnd(Owner);
        await Press(token);
    }

    void Grow(int size)
    {
        if (heap is null) return;
        heap.Show(HeapAddress(size));
        heap.Transform.Scale = new Vector3(1.1f, 0.92f, 1);
        heap.Owner.ScaleTo(1, 0.25f, Easing.BackOut);
    }

    protected override void OnDestroy()
    {
        if (thing is not null) TextureManager.Existing.FreeTexture(ThingAddress, thing);
    }
}
