namespace Velkor;

/// <summary>Lets the back key press the button on its object.</summary>
public sealed class BackButtonTrigger : Component
{
    /// <summary>Off, the key goes on to whatever lies behind.</summary>
    public bool Active { get; set; } = true;

    protected override void OnEnable() => BackButtonManager.Instance?.AddHandler(OnBack, Owner);
    protected override void OnDisable() => BackButtonManager.Instance?.RemoveHandler(OnBack);

    bool OnBack()
    {
        if (!Active || Owner.Get<Button>() is not { IsInteractable: true } button) return false;
        button.Click();
        return true;
    }
}
