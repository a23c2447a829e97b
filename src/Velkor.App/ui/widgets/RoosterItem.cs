namespace Velkor.UI;

/// <summary>The small number that says how many things wait somewhere: none is not seen, many are "3+".</summary>
public sealed class RoosterItem : Component
{
    const int MAX_COUNT = 3;

    Label numberText = null!;

    public static RoosterItem Make(SceneObject parent)
    {
        var badge = parent.AddBadge("", Theme.Current.Bad);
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
