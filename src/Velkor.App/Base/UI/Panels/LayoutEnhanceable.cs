namespace Velkor.UI;

public enum LayoutProperty { MinWidth, MinHeight, PreferredWidth, PreferredHeight }

/// <summary>Changes how much room an object asks for.</summary>
public sealed class LayoutEnhanceable : RectTransformBaseEnhanceable<LayoutProperty>
{
    public required LayoutElement Element { get; init; }

    protected override void Apply(LayoutProperty property, float value)
    {
        switch (property)
        {
            case LayoutProperty.MinWidth: Element.MinimumWidth = value; break;
            case LayoutProperty.MinHeight: Element.MinimumHeight = value; break;
            case LayoutProperty.PreferredWidth: Element.PreferredWidth = value; break;
            case LayoutProperty.PreferredHeight: Element.PreferredHeight = value; break;
        }
    }
}

public enum GroupProperty { PaddingLeft, PaddingRight, PaddingTop, PaddingBottom, Spacing }

/// <summary>Changes the room around and between the children of a row or a column.</summary>
public sealed class LayoutGroupEnhanceable : RectTransformBaseEnhanceable<GroupProperty>
{
    public required StackGroup Group { get; init; }

    protected override void Apply(GroupProperty property, float value)
    {
        switch (property)
        {
            case GroupProperty.PaddingLeft: Group.Padding = Group.Padding with { Left = value }; break;
            case GroupProperty.PaddingRight: Group.Padding = Group.Padding with { Right = value }; break;
            case GroupProperty.PaddingTop: Group.Padding = Group.Padding with { Top = value }; break;
            case GroupProperty.PaddingBottom: Group.Padding = Group.Padding with { Bottom = value }; break;
            case GroupProperty.Spacing: Group.Spacing = value; break;
        }
    }
}
