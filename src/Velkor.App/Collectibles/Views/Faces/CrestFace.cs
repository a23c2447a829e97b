using Material.Icons;
using Velkor.Core.PropertyField;
using Velkor.UI;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Collectibles;

/// <summary>A face that wears an ornament of its realm: a star, or a crown where the setting "CrownedTeam" names the realm.</summary>
static class CrestFace
{
    /// <summary>There is nothing written so far up on any card.</summary>
    const float Size = 44;

    public static CollectibleSubView Make(SceneObject parent)
    {
        var face = FaceSheet.Make(parent, "Crest");
        face.AddLayer(Property.Image_FrontNormal);
        var (star, crown) = (AddOrnament(face, MaterialIconKind.StarFourPoints), AddOrnament(face, MaterialIconKind.Crown));
        var crowned = new PropertyFieldStringObject(true, ConfigManager.Get(ConfigSection.Config, "CrownedTeam", ""));
        face.Values.Show(Property.Team_Name, crown.Add(new StringObjectTogglePropertyField { Evaluation = crowned, ToggleObjects = [crown] }))
            .Show(Property.Team_Name, star.Add(new StringObjectTogglePropertyField { Evaluation = crowned with { IsEqual = false }, ToggleObjects = [star] }));
        return face.Owner.Add(new CollectibleSubView { PropertyGroup = face.Values });
    }

    static SceneObject AddOrnament(FaceSheet face, MaterialIconKind kind)
    {
        var item = face.Ground.New($"{kind}").At(Point.Top, Size, Size, 0, -2);
        item.AddIcon(kind, Size, Color.Black.WithAlpha(0.35f)).Owner.Fill(0, 4, 0, -4);
        item.AddIcon(kind, Size, Color.Parse("#E9C46A")).Owner.Fill();
        return item;
    }
}
