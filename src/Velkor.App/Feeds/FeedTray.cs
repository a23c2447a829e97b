namespace Velkor.Feeds;

/// <summary>What people say about the thing on a screen. It rises over it, and can take its place.</summary>
/// <param name="isOpen">Whether people can still write there, and not only read.</param>
/// <param name="closed">Told when the person goes on with the thing itself.</param>
public sealed class FeedTray(FeedAddress feed, Action? closed = null, bool isOpen = true) : PopupTray
{
    public FeedAddress Feed => feed;

    protected override void Fill(SceneObject content) => FeedTalk.AddFeed(content, feed, isOpen);

    protected override void OnClosed() => closed?.Invoke();

    public void Show() => ShowInternal(true);
}
