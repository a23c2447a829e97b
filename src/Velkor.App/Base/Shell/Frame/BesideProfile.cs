namespace Velkor;

/// <summary>Keeps the row of a screen's own head clear of the profile bar, where that stands beside it.</summary>
public sealed class BesideProfile : Component, ISizeWatcher
{
    float? padding;

    public void OnSizeChanged()
    {
        var group = Owner.Get<StackGroup>()!;
        padding ??= group.Padding.Right;
        group.Padding = group.Padding with { Right = padding.Value + Of(Owner) };
    }

    /// <summary>How much room that is at some place of a screen. A tray rises over it, and has its width for itself.</summary>
    public static float Of(SceneObject place) => place.GetAbove<PopupTray>() is null ? place.GetAbove<LayoutContainer>()?.RoomBeside ?? 0 : 0;
}
