using System.Numerics;
using Velkor.Engine.Text;
using Velkor.Textures;
using Velkor.UI;

namespace Velkor.Redemption;

/// <summary>Coins, gems or points: they fall onto a heap while their number counts up.</summary>
sealed class AmountStep : CelebrationStep
{
    const float Counts = 1.2f;
    const int Heaps = 4;

    public required int Amount { get; init; }

    /// <summary>What is counted: a term, and the heap as the store shows it.</summary>
    public required string Term { get; init; }
    public required string Heap { get; init; }
    public required string Thing { get; init; }

    Label number = null!;
    ImageView heap = null!;
    Particles falling = null!;
    Picture? thing;

    public override async Task<bool> Prepare(CancellationToken token)
    {
        thing = (await TextureManager.Existing.FetchTextureAsync(URLs.GetPropImageUrl(Thing), token, size: new(96, 96))).Texture;
        heap = Owner.AddPicture("Heap", 0);
        heap.Owner.At(Point.Centre, 470, 470, 0, 100);
        falling = Owner.New("Falling").At(Point.Centre, 0, 0, 0, 560).Add(new Particles
        {
            Picture = thing?.Share(), Area = new(190, 20), Life = new(0.48f, 0.58f), Size = new(62, 84), Speed = new(500, 760), Direction = new(266, 274),
            Pull = new(0, -1500), Spin = new(-300, 300), Colors = new Curve<Color>(Color.White).Hold(0.9f).To(Color.Clear, 1),
        });
        number = Owner.AddTitle("0", 150, TextAlign.Centre);
        number.Style = number.Style with { TabularFigures = true };
        number.Owner.At(Point.Centre, 700, 160, 0, -250);
        Owner.AddText(I2Loc.Get(Term), 38, Color.Parse("#FFD98A"), TextAlign.Centre, Kit.Bold).Owner.At(Point.Centre, 400, 50, 0, -350);
        return true;
    }

    public override async Task Play(CancellationToken token)
    {
        Room.Shine(Color.Parse("#FFB84A").WithAlpha(0.5f));
        falling.Rate = 34;
        using var skip = new CancellationTokenSource();
        var press = Press(token);
        _ = press.ContinueWith(_ => skip.Cancel(), token, TaskContinuationOptions.OnlyOnRanToCompletion, TaskScheduler.Current);
        var shownHeap = 0;
        await Tween.Run(Counts, Easing.CubicOut, share =>
        {
            number.Text = ((int)(Amount * share)).ToString("N0", CultureUtility.Current);
            var size = Math.Min(Heaps, 1 + (int)(share * Heaps));
            if (size == shownHeap) return;
            shownHeap = size;
            heap.Show(URLs.GetStoreProductImageUrl($"{Heap}-{size}"));
            heap.Transform.Scale = new Vector3(1.1f, 0.92f, 1);
            heap.Owner.ScaleTo(1, 0.25f, Easing.BackOut);
        }, token, skip.Token);
        falling.Rate = 0;
        await Press(token);
    }

    protected override void OnDestroy()
    {
        if (thing is not null) TextureManager.Existing.FreeTexture(URLs.GetPropImageUrl(Thing), thing);
    }
}
