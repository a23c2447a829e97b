using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>The face that a person has chosen. Until its picture is there, a disc in a colour of their own with the first letter of the name.</summary>
public sealed class Avatar : Component
{
    Panel disc = null!;
    Label letter = null!;
    TextureFetchAsync face = null!;
    SceneObject? dot;
    Routine? showing;
    string? shown;
    Color ground;

    /// <param name="showsStatus">Whether a dot tells that they are there at the moment.</param>
    internal static Avatar Make(SceneObject parent, float size, bool showsStatus = false)
    {
        var item = parent.AddPanel("Avatar", corner: size / 2).Asks(size, size);
        var made = item.Add<Avatar>();
        made.disc = item.Get<Panel>()!;
        made.letter = item.AddText("", align: TextAlign.Centre, weight: Kit.Bold);
        made.letter.Owner.Fill();
        var picture = item.New("Face").Fill();
        picture.Add(new Image { Mode = ImageMode.Fit, Color = Color.Clear, Shadow = 4 });
        made.face = picture.Add<TextureFetchAsync>();
        made.SetSize(size);
        if (showsStatus && FeatureStateSettings.GetFeatureState(FeatureStateSettings.FEATURE_ONLINE_STATUS_INDICATIOR) == FeatureState.On) made.AddDot(size);
        return made;
    }

    void AddDot(float size)
    {
        var theme = Theme.Of(Owner);
        var side = Math.Clamp(size * 0.26f, 18, 34);
        dot = Owner.AddPanel("Online", Theme.Current.Good, side / 2).At(Point.BottomRight, side, side, -size * 0.04f, size * 0.04f);
        dot.Get<Panel>()!.Line(theme.Background, 4);
    }

    internal void SetSize(float size)
    {
        Owner.Asks(size, size);
        disc.Radius = size / 2;
        letter.FontSize = size * 0.44f;
    }

    public void Show(ProfileViewModel person)
    {
        dot?.SetActive(ProfileManager.GetOnlineStatus(person.Status) == OnlineStatus.Online);
        letter.Text = person.Username.Length > 0 ? System.Globalization.StringInfo.GetNextTextElement(person.Username).ToUpperInvariant() : "";
        var theme = Theme.Current;
        Color[] grounds = [theme.Accent, theme.Good, theme.Warning, theme.Bad];
        ground = grounds[person.Username.Sum(sign => sign) % grounds.Length];
        Paint();
        letter.Color = theme.Background;
        ShowFace(URLs.GetProfileAvatarImageUrl(person.AvatarId));
    }

    void ShowFace(string? address)
    {
        if (address == shown) return;
        shown = address;
        showing?.Stop();
        face.Cleanup();
        SetHasFace(false);
        if (address is null) return;
        showing = Run(async token => SetHasFace(await face.ShowAsync(address, static () => { }, token) is not null));
    }

    void SetHasFace(bool hasFace)
    {
        letter.Owner.SetActive(!hasFace);
        Paint();
    }

    // below a face it is not seen, but still there to be pressed
    void Paint() => (disc.Color, disc.LowerColor) = letter.Owner.ActiveSelf ? (ground, Color.Lerp(ground, Theme.Current.Background, 0.45f)) : (Color.Clear, Color.Clear);
}
