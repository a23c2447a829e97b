using System.Numerics;
using Velkor.UI;

namespace Velkor.Login;

/// <summary>
/// A hand of real cards that opens before somebody new. The settings name them; until their pictures are there, plain ones are seen.
/// </summary>
sealed class CardShow : Component
{
    /// <summary>How high above the middle the cards are held.</summary>
    public const float Above = 270;
    const float OpensIn = 1.1f, Size = 1.2f;

    public static void Make(SceneObject parent)
    {
        var fan = CardFan.Make(parent, opened: 0).At(Point.Centre, 300, 420, 0, Above);
        fan.Transform.Scale = new Vector3(Size, Size, 1);
        fan.Add<CardShow>();
        var names = ConfigManager.GetArray<string>(ConfigSection.FTUE, "WelcomeCards") ?? [];
        foreach (var (card, name) in fan.Children.Zip(names)) card.AddBackdrop(URLs.ENTITY_IMAGE_URL + name + URLs.LARGE_IMAGE, 24);
    }

    protected override void OnStart() => Run(async token =>
    {
        var from = Stage.Time.UnscaledNow;
        for (var done = 0f; done < 1;)
        {
            done = Math.Min(1, (float)(Stage.Time.UnscaledNow - from) / OpensIn);
            Owner.Get<Animator>()!.SetFloat("progress", 1 - MathF.Pow(1 - done, 3));
            await Wait.NextFrame(token);
        }
    });
}
