using Velkor.Login;
using Velkor.Services;
using Velkor.UI;

namespace Velkor.Feeds;

// What people write, take back and report.
sealed partial class FeedTalk
{
    public static readonly IReadOnlyDictionary<int, string> Refusals = new Dictionary<int, string>
    {
        [ErrorCodes.PROFILE_UNABLE_TO_COMMENT] = "Trades/UNABLE_TO_COMMENT", [ErrorCodes.INAPPROPRIATE_COMMENT] = "Trades/INAPPROPRIATE_COMMENT", [ErrorCodes.COMMENT_TOO_LONG] = "Trades/COMMENT_TOO_LONG",
        [ErrorCodes.COOLDOWN_EXCEPTION] = "Feed/TOO_SOON", [ErrorCodes.WRITTEN_ENOUGH] = "Feed/ENOUGH_TODAY",
        [ErrorCodes.NO_FEED_FOUND_FOR_SOURCE_ID] = "Feed/GONE", [ErrorCodes.FEED_REPLY_ERROR] = "Feed/GONE", [ErrorCodes.NOT_FOUND_IN_DATABASE] = "Feed/GONE",
    };

    /// <summary>Lets the person write here, or answer somebody.</summary>
    public void Write(FeedPostModel? to = null)
    {
        if (LoginNavigationHandler.ShowGuestPopup("Feed.attempt_to_comment", () => Write(to))) return;
        var place = feed ?? FeedAddress.Read(root?.FeedDefinitionId ?? "");
        var next = place is null ? default : PopupManager.NextComment(place.LastComment, ConfigManager.Get(ConfigSection.UI, "FeedSpamTimer", 30f));
        PopupManager.Existing.WriteComment(
            I2Loc.Get(IsThread || to is not null ? "Feed/REPLY" : "Social/Add Comment"), text => Say(text, to, place), to is { IsUserPost: false, Author.Username: { Length: > 0 } name } ? $"@{name} " : "", next);
    }

    async Task<bool> Say(string text, FeedPostModel? to, FeedAddress? place)
    {
        var thread = rootId ?? to?.Id;
        // the same words again are those whose answer was lost
        var result = await Busy.While(() => NetworkUtility.Press($"say {text} to {thread ?? feed!.Id}",
            press => thread is null ? FeedService.Instance.PostComment(feed!, text, press) : FeedService.Instance.ReplyToComment(thread, text, press)));
        if (!result.IsSuccess)
        {
            PopupManager.Existing.DisplayServerErrorPopup(result, Refusals, "Social/Comments");
            return false;
        }
        place?.LastComment.p_Value = AppRun.Current.Clock.GetUtcNow().UtcDateTime;
        TellHome(place);
        TrackWords(text, to ?? root);
        if (!IsThread && thread is not null) Navigator.Open(LayoutDefinitions.GetThreadsScreen(new(thread, ShowThreadTitle: false)));
        else if (!IsDestroyed) ShowNew();
        return true;
    }

    // home says how many there are below an article
    static void TellHome(FeedAddress? place)
    {
        if (place?.Type == FeedType.Articles) GlobalEventDispatcher.Existing.dispatcher.Dispatch(new ActivityChangedEvent(ActivityType.Articles));
    }

    // one's own words are seen: at the top of a feed, at the end of a thread
    void ShowNew()
    {
        if (!IsThread)
        {
            EndSearch();
            choice = new();
            tools!.SetIsFiltered(false, false);
            area.Reload();
            return;
        }
        Run(async token =>
        {
            area.Refresh();
            await Wait.NextFrame(token);
            await Wait.Until(() => !area.IsLoading, token);
            // the end of a long thread may not have been seen yet
            var page = all.KnownCount / FeedService.PageCount + 1;
            while (page > 1 && (await all.FetchPage(page, token)).IsSuccess && all.TotalCount is null) page++;
            await Wait.Drawn(token);
            list.Cells.ScrollTo(list.Cells.Count - 1);
        });
    }

    public void Remove(FeedPostModel post) => Ask("Social/Remove Comment?", "Social/Confirm Remove Comment", post, FeedService.Instance.DeletePost, "Social/Comment Deleted");

    public void Report(FeedPostModel post)
    {
        if (LoginNavigationHandler.ShowGuestPopup("Feed.flag_clicked", () => Report(post))) return;
        Ask("Social/Flag Comment?", "Common/Inappropriate Content", post, FeedService.Instance.FlagPost, "Social/Comment Reported");
    }

    void Ask(string title, string text, FeedPostModel post, Func<string, Task<ServiceResult>> act, string done) => PopupManager.Existing.Instantiate(
        I2Loc.Get(text), I2Loc.Get(title), I2Loc.Get("Common/Ok"), I2Loc.Get("Common/Cancel"), () => RoutineManager.Start(async _ =>
        {
            var result = await Busy.While(() => act(post.Id));
            if (result.IsSuccess)
            {
                TellHome(FeedAddress.Read(post.FeedDefinitionId));
                CountNews();
                if (post.IsUserPost) Track("Feed.deleted_comment", post);
                Track("Feed.flagged_comment", post, "feed_user_id", post.ProfileId);
                PopupManager.Existing.ShowPassive(I2Loc.Get(done));
            }
            else PopupManager.Existing.DisplayServerErrorPopup(result, Refusals);
            // what was deleted elsewhere goes here, too
            if (IsDestroyed || !(result.IsSuccess || result.ServerCode == ErrorCodes.NOT_FOUND_IN_DATABASE)) return;
            if (post.Id == rootId) removedRoot?.Invoke();
            else Forget(post);
        }));
}
