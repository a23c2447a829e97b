using System.Numerics;
using Velkor.Core.PropertyField;
using Velkor.Engine.Text;
using Velkor.UI;
using static Velkor.Collectibles.CollectibleModel;

namespace Velkor.Collectibles;

/// <summary>A face that shows something else from either side, as a ribbed print does: the player in the middle, the club's crest from the left, the number from the right.</summary>
sealed class LenticularUICollectibleView : CollectibleSubView
{
    /// <summary>A card in the hand leans little, and must show all of it.</summary>
    const float TiltSpeed = 3.4f;

    public required Group Left { get; init; }
    public required Group Centre { get; init; }
    public required Group Right { get; init; }
    public required Func<float, float> Crossfade { get; init; }

    public override bool UsesCameraAngle => true;

    public static LenticularUICollectibleView Make(SceneObject parent, Func<float, float> crossfade)
    {
        var face = FaceSheet.Make(parent, "Tilt");
        face.AddLayer(Property.Image_Background);
        var (left, centre, right) = (AddGroup(face, "Left"), AddGroup(face, "Centre"), AddGroup(face, "Right"));
        face.AddLayer(Property.Image_Middleground_PNG, centre.Owner);
        face.AddLayer(Property.Team_ImageNormal_OverDark, left.Owner).At(Point.Centre, 560, 560, 0, 60);
        var number = right.Owner.AddTitle("", 620, TextAlign.Centre, Theme.Paper.Text);
        number.Owner.At(Point.Centre, 560, 560, 0, 60);
        number.SmallestFontSize = 200;
        face.Values.Show(Property.Identifier, number.Owner.Add(new TextPropertyField { TextField = number }));
        face.AddLayer(Property.Image_Foreground_PNG);
        return face.Owner.Add(new LenticularUICollectibleView { PropertyGroup = face.Values, Left = left, Centre = centre, Right = right, Crossfade = crossfade });
    }

    static Group AddGroup(FaceSheet face, string name) => face.Ground.New(name).Fill().Add<Group>();

    public override void Build(CollectibleModel model, CollectibleCreationData creationData)
    {
        base.Build(model, creationData);
        Refresh(Vector2.Zero);
    }

    public override void Refresh(Vector2 lean)
    {
        var side = Math.Clamp(lean.X * TiltSpeed, -1, 1);
        Left.Alpha = Crossfade(Math.Max(0, side));
        Right.Alpha = Crossfade(Math.Max(0, -side));
        Centre.Alpha = Crossfade(1 - MathF.Abs(side));
    }
}
