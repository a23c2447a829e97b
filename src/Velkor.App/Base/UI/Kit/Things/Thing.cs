using Material.Icons;

namespace Velkor.UI;

/// <summary>A picture of something that lies or stands there, with a shadow of its own shape. A sign stands in for one that cannot be had.</summary>
public sealed class Thing : Component
{
    static readonly Color shade = new(0.72f, 0.68f, 0.82f);

    Image image = null!;
    TextureFetchAsync fetch = null!;
    VectorIcon? sign;
    Routine? showing;
    string? shown;
    TaskCompletionSource<(bool Success, string? Error)>? loading;

    internal static Thing Make(SceneObject item, string? address, float above)
    {
        var thing = new Thing { image = item.Add(new Image { Mode = ImageMode.Fit, Shadow = above, Color = Color.Clear }), fetch = item.Add<TextureFetchAsync>() };
        item.Add(thing);
        thing.Show(address);
        return thing;
    }

    public string? Address => shown;
    public Picture? Picture => image.Picture;

    /// <summary>What is seen where there is no picture.</summary>
    public MaterialIconKind StandIn
    {
        get;
        set
        {
            field = value;
            sign.Live()?.Path = Icons.Path(value);
        }
    } = MaterialIconKind.ImageOffOutline;

    /// <summary>How far it is above what it lies on: 4 to 8 on a tile, 14 to 24 on the table, 30 in the hand.</summary>
    public float Above { get => image.Shadow; set => image.Shadow = value; }

    /// <summary>Ends when its picture is there, or cannot be had at the moment.</summary>
    public Task<(bool Success, string? Error)> Loading => loading?.Task ?? TaskUtility.Done;

    /// <summary>Takes the colours out of what cannot be had, or where one is not, and some of the light with them.</summary>
    public float Grey
    {
        get => image.Grey;
        set
        {
            image.Grey = value;
            image.Tint = Color.Lerp(Color.White, shade, value);
        }
    }

    public void Show(string? address)
    {
        if (address == shown && address is not null) return;
        shown = address;
        showing?.Stop();
        loading?.TrySetResult((false, "Cancelled"));
        loading = null;
        fetch.Cleanup();
        sign.Live()?.Owner.SetActive(false);
        if (string.IsNullOrEmpty(address)) ShowSign();
        else showing = Fetch(address, loading = new());
    }

    Routine Fetch(string address, TaskCompletionSource<(bool Success, string? Error)> mine) => Run(async token =>
    {
        await fetch.ShowAsync(address, () =>
        {
            ShowSign();
            mine.TrySetResult((false, $"There is no picture '{address}'"));
        }, token);
        if (image.Picture is not null) sign.Live()?.Owner.SetActive(false);
        mine.TrySetResult((true, null));
    });

    void ShowSign()
    {
        if (sign.Live() is null)
        {
            sign = Owner.AddIcon(StandIn, color: Theme.Of(Owner).Line);
            sign.Owner.Fill().Asks().Get<LayoutElement>()!.IgnoreLayout = true;
        }
        sign!.Owner.SetActive(true);
    }
}
