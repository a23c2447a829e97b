namespace Velkor.UI;

/// <summary>The small number that says how many things wait somewhere: none is not seen, many are "3+".</summary>
public sealed class RoosterItem : Component
{
    const int MAX_COUNT = 3;
    const float Height = 44;

    Label numberText = null!;

    public static RoosterItem Make(SceneObject parent)
    {
        var badge = parent.AddBadge("", Sticker.Red).Asks(height: Height);
        var disc = badge.Get<Panel>()!;
        (disc.Radius, disc.LineColor, disc.LineWidth) = (Height / 2, Color.White, 3);
        var made = badge.Add<RoosterItem>();
        made.numberText = badge.GetBelow<Label>()!;
        badge.SetActive(false);
        return made;
    }

    public void SetRoosterCount(int count)
    {
        Owner.SetActive(count > 0);
        numberText.Text = count > MAX_COUNT ? $"{MAX_COUNT}+" : $"{count}";
    }
}
