namespace Velkor.UI;

/// <summary>
/// A place for a picture from the backend. It is a quiet area until the picture is there, shows a sign when it cannot be had, and tries again
/// when the connection is back. The picture is given back when another address is shown or the view goes.
/// </summary>
public sealed class ImageView : Component, ISizeWatcher
{
    const float SignSize = 64;

    /// <summary>A picture whose proportions differ by no more than this from those of the room fills it; others keep theirs.</summary>
    const float StretchedThreshold = 0.02f;

    Panel ground = null!;
    Image image = null!;
    TextureFetchAsync imageTextureFetch = null!;
    SceneObject? sign;
    Spinner? spinner;
    Routine? showing;
    string? url;
    PictureCategory category;

    internal static ImageView Make(SceneObject item, float corner, PictureCategory category)
    {
        var view = new ImageView { ground = item.Get<Panel>() ?? item.Add<Panel>(), category = category };
        view.ground.Radius = corner;
        var picture = item.New("Picture").Fill();
        view.image = picture.Add(new Image { Radius = corner, Color = Color.White.WithAlpha(0) });
        view.imageTextureFetch = picture.Add<TextureFetchAsync>();
        view.Reset();
        return item.Add(view);
    }

    /// <summary>Whether the picture of the address is seen.</summary>
    public bool IsShown => imageTextureFetch.IsTextureValid();

    /// <summary>Told when the picture of the address is there.</summary>
    public Action<Picture>? Arrived { get; set; }

    /// <summary>Whether the sign for a picture that cannot be had is seen.</summary>
    public bool IsInvalid => sign.Live()?.ActiveSelf == true;

    /// <summary>Shows the picture at an address. The same address again changes nothing.</summary>
    /// <param name="checkHash">Share a picture that was fetched from another address when it is the same.</param>
    public void Show(string? imageUrl, bool isCachingEnabled = true, bool checkHash = false)
    {
        Owner.SetActive(true);
        if (imageUrl == url && !string.IsNullOrEmpty(url) && !IsInvalid) return;
        Clear();
        url = imageUrl;
        if (string.IsNullOrEmpty(imageUrl)) ShowSign();
        else showing = Run(token => ShowAsync(imageUrl, isCachingEnabled, checkHash, token));
    }

    async Task ShowAsync(string imageUrl, bool isCachingEnabled, bool checkHash, CancellationToken token)
    {
        var fetch = imageTextureFetch.ShowAsync(imageUrl, ShowSign, token, isCachingEnabled, checkHash);
        var isAtHand = fetch.IsCompleted;
        if (await fetch is { } picture) Settle(picture, isAtHand);
    }

    void Settle(Picture picture, bool isAtHand)
    {
        sign.Live()?.SetActive(false);
        image.Mode = ModeFor(picture);
        // the ground would shine through pictures with clear parts
        if (isAtHand) ground.Color = ground.Color.WithAlpha(0);
        else ground.ColorTo(ground.Color.WithAlpha(0), 0.3f);
        Arrived?.Invoke(picture);
    }

    public void OnSizeChanged()
    {
        PlaceSign();
        if (image.Picture is { } picture) image.Mode = ModeFor(picture);
    }

    ImageMode ModeFor(Picture picture) => GetMode((float)picture.Width / picture.Height, Transform.Width / Transform.Height);

    internal static ImageMode GetMode(float ratio, float room) => MathF.Abs(ratio - room) / ratio <= StretchedThreshold ? ImageMode.Stretch : ImageMode.Fit;

    /// <summary>Says that the address of the picture is yet to come.</summary>
    public void ShowLoading()
    {
        Owner.SetActive(true);
        Clear();
        spinner = Owner.AddSpinner(SignSize);
    }

    /// <summary>Says that there is no picture.</summary>
    public void ShowInvalid()
    {
        Owner.SetActive(true);
        Clear();
        ShowSign();
    }

    public void Hide()
    {
        Clear();
        Owner.SetActive(false);
    }

    /// <summary>Gives the picture back and leaves the quiet area.</summary>
    public void Clear()
    {
        showing?.Stop();
        url = null;
        imageTextureFetch.Cleanup();
        sign.Live()?.SetActive(false);
        spinner.Live()?.Owner.Destroy();
        Reset();
    }

    void Reset()
    {
        ground.Owner.Get<Motions>()?.Finish();
        var theme = Theme.Of(ground.Owner);
        // on paper a surface is lighter than all around it, and would flash
        ground.Color = theme == Theme.Paper ? theme.Raised : theme.Surface;
    }

    void ShowSign()
    {
        sign = sign.Live() ?? Owner.AddIcon(FallbackPictures.Of(category), SignSize, Theme.Of(Owner).Line).Owner;
        sign.SetActive(true);
        PlaceSign();
    }

    void PlaceSign()
    {
        var size = Math.Min(SignSize, Math.Min(Transform.Width, Transform.Height) / 2);
        sign.Live()?.At(Point.Centre, size, size);
    }
}

public static partial class Kit
{
    /// <summary>Makes a place for a picture, filling the parent until it is placed otherwise.</summary>
    public static ImageView AddPicture(this SceneObject parent, string name = "Picture", float corner = Space.SmallCorner, PictureCategory category = PictureCategory.Default) =>
        parent.New(name).Fill().AsPicture(corner, category);

    /// <summary>Turns an object into a place for a picture.</summary>
    public static ImageView AsPicture(this SceneObject item, float corner = Space.SmallCorner, PictureCategory category = PictureCategory.Default) =>
        ImageView.Make(item, corner, category);
}
