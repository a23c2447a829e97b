using BenchmarkDotNet.Attributes;
using Velkor.Caching;
using Velkor.Collectibles;
using Velkor.Engine;
using Velkor.Tempates;
using Velkor.Textures;
using Velkor.UI;

namespace Velkor.Benchmarks;

/// <summary>Cards as screens get them: from their factory, with their pictures in memory.</summary>
public abstract class CardItems : DrawnBenchmark
{
    protected static CollectibleModel Card(int number) => new(new UnopenableCollectibleDefinitionDTO { Id = $"card-{number}", Image = "card", OwnedCount = number % 4, MyOwnedCount = number % 4 }, "");

    protected sealed override void Build()
    {
        AppSetup.Prepare("Pellan");
        Stage.Root.New("Gyroscope").Add<GyroscopeManager>();
        MemoryCacheManager.Create().StartupAsync();
        TextureManager.Create().StartupAsync();
        if (CollectibleFactory.Instance is null) Stage.Root.New("Items").Add<CollectibleFactory>();
        foreach (var (key, width) in new[] { (CollectibleModel.Property.Image_FrontNormal, 736), (CollectibleModel.Property.Image_FrontSmall, 368), (CollectibleModel.Property.Image_BackNormal, 736) })
            MemoryCacheManager.Existing.SaveToCache((string)Card(0).GetPropertyFieldValue(key)!, SamplePicture.Make(width));
        BuildCards(Stage.Root.New("Cards").Fill());
        BeginDrawing();
    }

    protected abstract void BuildCards(SceneObject place);
}

/// <summary>A long grid is scrolled: cells give their cards back and get others. A frame should take less than 8 ms without a graphics card.</summary>
public class CardCells : CardItems
{
    static readonly CollectibleCreationData settings = new() { LayerTypes = [DisplayableItems.LayerType.Count] };

    readonly Dictionary<SceneObject, CollectibleController> shown = [];
    LongList<CollectibleModel> grid = null!;

    protected override void BuildCards(SceneObject place)
    {
        grid = place.AddLongGrid<CollectibleModel>(160, static width => width * CollectibleFactory.FaceHeight / CollectibleFactory.FaceWidth, static _ => { }, Fill, Empty);
        grid.Show(Enumerable.Range(0, 5000).Select(Card));
    }

    void Fill(SceneObject cell, CollectibleModel card)
    {
        Empty(cell);
        shown[cell] = CollectibleFactory.Existing.Create(card, settings, cell)!;
    }

    void Empty(SceneObject cell)
    {
        if (shown.Remove(cell, out var card)) CollectibleFactory.Existing.Destroy(card);
    }

    [Benchmark]
    public void Scrolled()
    {
        grid.Cells.View.DistanceFromTop = (grid.Cells.View.DistanceFromTop + 24) % grid.Cells.View.Hidden(Axis.Vertical);
        Step();
    }
}

/// <summary>A large card follows the pointer. A frame should take less than 10 ms without a graphics card.</summary>
public class HeldCard : CardItems
{
    int frame;

    protected override void BuildCards(SceneObject place) => CollectibleFactory.Existing.Create(Card(1),
        new() { Type = TemplateType.MeshTemplate, Size = TemplateSize.Normal, AllowRotation = true }, place.New("Card").At(Point.Centre, 626, 870));

    [Benchmark]
    public void Leaning()
    {
        frame++;
        Stage.Input.Move(0, Stage.Size / 2 + new System.Numerics.Vector2(MathF.Sin(frame * 0.07f), MathF.Cos(frame * 0.05f)) * 300);
        Step();
    }
}
