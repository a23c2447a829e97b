using Velkor.Customization;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor.Social;

sealed partial class SharedPicture
{
    const float FaceSize = 760;

    /// <summary>A face in the light, with its name on foil. Ends when all of it can be seen.</summary>
    public async Task Show(AvatarCustomizationDefinition avatar, string? ownerName, CancellationToken token)
    {
        Owner.New("Ground").Fill().Add(new Panel { Color = Color.Parse("#6E1F35"), LowerColor = Color.Parse("#1B0A14") });
        Owner.AddGlow(Kit.LampLight.WithAlpha(0.55f), 1700, 1700, Point.Centre, 0, 90).Rays = 18;
        var face = Owner.New("Face").At(Point.Centre, FaceSize, FaceSize, 0, 110);
        face.Add(new Image { Mode = ImageMode.Fit, Shadow = 30 });
        var name = Owner.AddFoilBand().At(Point.Bottom, 900, 140, 0, 220).AddHeadline("", 72, align: TextAlign.Centre).OneLine();
        (name.Text, name.SmallestFontSize) = (avatar.Name ?? "", TypeSize.Title);
        name.Owner.Fill(Space.Six, 0, Space.Six);
        if (!string.IsNullOrEmpty(ownerName)) AddCaption(ownerName);
        var fetch = face.Add<TextureFetchAsync>();
        fetch.Init(avatar.GetPropertyFieldValue(AvatarCustomizationDefinition.Property.Image_Large) as string);
        // what went wrong is in the log, and the name says who it is all the same
        await fetch.FetchAsync().WaitAsync(token);
    }
}
