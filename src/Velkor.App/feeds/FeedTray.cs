namespace Velkor.Feeds;

/// <summary>What people say about the thing on a screen. It rises over it, and can take its place.</summary>
public sealed class FeedTray(FeedAddress feed) : PopupTray
{
    public FeedAddress Feed => feed;

    protected override void Fill(SceneObject content) => FeedTalk.AddFeed(content, feed);

    public void Show() => ShowInternal(true);
}
