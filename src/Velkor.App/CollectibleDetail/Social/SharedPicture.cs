using System.Numerics;
using Velkor.Collectibles;
using Velkor.Engine.Text;
using Velkor.Tempates;
using Velkor.UI;

namespace Velkor.Social;

/// <summary>The picture that other people get to see: a card above the prints of its own set, or a trophy under its lamp, and whose it is.</summary>
sealed partial class SharedPicture : Component
{
    public static readonly Vector2 Size = new(1080, 1350);

    const float CardWidth = 762, CardRoll = 4, LeafTurn = -7, PrintWidth = 350, PrintGap = 26;
    const int PrintsAcross = 4;

    static readonly CollectibleCreationData creationData = new() { Type = TemplateType.MeshTemplate, Size = TemplateSize.Normal };

    readonly List<CardPlace> prints = [];
    CollectibleController? card;
    Sheet sheet = null!;

    /// <summary>Puts the picture together in its own size; whoever shows it scales it.</summary>
    public static SharedPicture Make(SceneObject parent)
    {
        var item = parent.New("Shared picture").At(Point.Centre, Size.X, Size.Y);
        return item.Add(new SharedPicture { sheet = item.Add(new Sheet { Detail = 1 }) });
    }

    /// <summary>Ends when all of it can be seen.</summary>
    public async Task Show(CollectibleModel model, string? ownerName, bool isOwned, CancellationToken token)
    {
        var (upper, lower) = isOwned ? (Color.Parse("#F4EBDC"), Color.Parse("#C4B59C")) : (Color.Parse("#37445F"), Color.Parse("#0A0F1B"));
        Owner.New("Ground").Fill().Add(new Panel { Color = upper, LowerColor = lower });
        var leaf = Owner.New("Leaf").At(Point.Centre, 1600, 2000);
        leaf.Transform.EulerDegrees = new Vector3(0, 0, LeafTurn);
        if (!isOwned) leaf.Add<Group>().Alpha = 0.25f;
        Owner.New("Light").Fill().Add(new Panel { Color = Color.Clear, LowerColor = lower.WithAlpha(0.35f) });
        var stand = Owner.New("Stand").At(Point.Centre, CardWidth, CardWidth * CardPlace.Shape, 0, 66);
        stand.Transform.EulerDegrees = new Vector3(0, 0, CardRoll);
        stand.New("Shadow").Fill(-10, 10, -10, -24).Add(new Panel { Color = Color.Clear, Radius = 40, Shadow = 70 });
        card = CollectibleFactory.Existing.Create(model, creationData, stand);
        if (card?.Owner.GetBelow<BasicCardMeshCollectibleView>() is { } held)
        {
            held.EnableSimulation(false);
            held.VerticalRotationRoot.Transform.EulerDegrees = new Vector3(2, 0, 0);
        }
        if (!string.IsNullOrEmpty(ownerName)) AddCaption(ownerName);
        var faces = card?.LoadingTask ?? Task.FromResult<(bool, IReadOnlyList<string>)>((false, []));
        await AddPrints(leaf, model, token);
        await Task.WhenAll([faces, .. prints.Select(static print => print.Loading)]).WaitAsync(token);
        // what stood in for the card goes first
        await Wait.Seconds(FaceSheet.Fades, token);
    }

    void AddCaption(string ownerName)
    {
        var label = Owner.AddPaper(PaperCut.Plain, 14).At(Point.Bottom, 790, 100, 0, 44);
        var words = label.AddHeadline("", align: TextAlign.Centre).OneLine();
        words.Text = I2Loc.Get("Social/FROM_USERS_COLLECTION", ownerName);
        words.SmallestFontSize = TypeSize.Body;
        words.Owner.Fill(Space.OneAndHalf, 0, Space.OneAndHalf);
    }

    /// <summary>Each set gives another picture. Where its cards cannot be had, the paper stays plain.</summary>
    async Task AddPrints(SceneObject leaf, CollectibleModel model, CancellationToken token)
    {
        if (model.Set?.SetId is not { Length: > 0 } set) return;
        var request = new CollectibleFindRequest { Mode = "all", ProfileId = ProfileManager.Existing.ProfileId, PageCount = PrintsAcross * PrintsAcross };
        request.FilterFields["set_id"] = set;
        if (await CollectibleManager.Existing.GetCollectiblesWithCount(request, token) is not { HasData: true, Data.Things: { Count: > 0 } others }) return;
        var step = new Vector2(PrintWidth + PrintGap, PrintWidth * CardPlace.Shape + PrintGap);
        for (var i = 0; i < PrintsAcross * PrintsAcross; i++)
        {
            var (x, y) = (i % PrintsAcross - 1.5f, i / PrintsAcross - 1.5f);
            var print = leaf.New("Print").At(Point.Centre, PrintWidth, PrintWidth * CardPlace.Shape, x * step.X, -y * step.Y).Add(new CardPlace { ShowsTag = false });
            print.ShowPrint(others[i % others.Count]);
            prints.Add(print);
        }
    }

    public Task<Picture> Capture() => sheet.Capture();

    protected override void OnDestroy() => CollectibleFactory.Instance?.Destroy(card);
}
