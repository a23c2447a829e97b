using System.Text.Json;
using Material.Icons;
using Velkor.CollectibleDetail;
using Velkor.Collectibles;
using Velkor.Redemption;
using Velkor.UI;

namespace Velkor.Articles;

/// <summary>The pieces of which articles consist, by what the server calls them.</summary>
static class ArticleWidgets
{
    const float CardWidth = 156, CardHeight = CardWidth * CardPlace.Shape, FilmHeight = 420, GiftHeight = 292;

    /// <summary>The words of links that bring none, by where they lead.</summary>
    static readonly IReadOnlyDictionary<string, string> linkTerms = new Dictionary<string, string>
    {
        ["collection"] = "News/VIEW_COLLECTION", ["store"] = "News/VIEW_STORE", ["product"] = "News/VIEW_STORE", ["currencystore"] = "News/VIEW_STORE", ["fusion"] = "News/VIEW_FUSION",
        ["missions"] = "News/VIEW_MISSIONS", ["wheel"] = "News/VIEW_WHEEL", ["inbox"] = "News/VIEW_INBOX", ["claim"] = "News/VIEW_INBOX", ["sets"] = "News/VIEW_SETS",
        ["awards"] = "News/VIEW_AWARDS", ["profile"] = "News/VIEW_PROFILE",
    };

    sealed record Words(string? Title, string? Text, string? Url, List<string>? Collectibles, bool Looped, DateTime? ExpiresAt, DateTime? AvailableAt, RedeemableData? Redeemable);

    public static void Add(SceneObject paper, WidgetData widget, ArticleFilms films)
    {
        Words data;
        try
        {
            data = (widget.Data is { } json ? JsonMapper.Read<Words>(json) : null) ?? throw new JsonException("It is empty");
        }
        catch (JsonException exception)
        {
            GELog.LogError($"The piece {widget.Id} of an article can't be read: {exception.Message}");
            return;
        }
        switch (widget.Type)
        {
            case "text": paper.AddText(data.Text ?? ""); break;
            case "image": ArticlePicture.Add(paper, URLs.GetNewsImageUrl(data.Url)); break;
            case "link": AddLink(paper, data); break;
            case "collectible": AddCards(paper, data); break;
            case "video": AddFilm(paper, widget, data, films); break;
            case "claimable_widget": paper.AddCutOut().Owner.Asks(height: GiftHeight).Add(new ArticleGift(widget, data.Title ?? "", data.ExpiresAt, data.AvailableAt, new Redeemable(data.Redeemable, null), films)); break;
            default: GELog.LogError($"Unrecognized Widget Type {widget.Type}"); break;
        }
    }

    static void AddLink(SceneObject paper, Words data)
    {
        var url = data.Url ?? "";
        var host = DeepLink.Parse(url).Host;
        var isWeb = host == "https";
        var state = isWeb ? FeatureState.On : DeepLinkManager.GetDeepLinkFeatureState(host);
        if (state == FeatureState.Off) return;
        var text = string.IsNullOrEmpty(data.Text) ? I2Loc.Get(linkTerms.GetValueOrDefault(host, "Common/VIEW")) : data.Text;
        var button = paper.AddButton(text, () =>
        {
            AnalyticsManager.Instance?.Track("article.link_clicked", "link", url);
            _ = DeepLinkManager.Existing.Navigate(url, DeepLinkSource.LINK_WIDGET);
        }, icon: isWeb ? MaterialIconKind.OpenInNew : MaterialIconKind.ArrowRight);
        button.Interactable = state == FeatureState.On;
    }

    static void AddCards(SceneObject paper, Words data)
    {
        if (!string.IsNullOrEmpty(data.Title)) paper.AddText(data.Title, TypeSize.Small, weight: Kit.Bold);
        var ids = data.Collectibles ?? [];
        var row = ScrollView.Make(paper.New("Cards").Asks(height: CardHeight + 12), Axis.Horizontal).Content!;
        row.Stacked(Axis.Horizontal, Space.One);
        row.Add<ContentFitter>().Horizontal = Fit.Preferred;
        var slots = ids.ConvertAll(id =>
        {
            var slot = CollectibleSlotView.Make(row.New(id).Asks(CardWidth, CardHeight).Sized(CardWidth, CardHeight));
            slot.Show(id, RedeemableItemPanel.CacheTag);
            return slot;
        });
        foreach (var slot in slots) slot.CollectibleClicked.Add(card =>
        {
            AnalyticsManager.Instance?.Track("article_detail.clicked_card", "card_id", card.Id);
            var cards = slots.Select(static other => other.Card?.Model).OfType<CollectibleModel>().ToList();
            new CollectibleDetailInitializationData { CollectibleList = cards, StartIndex = Math.Max(0, cards.IndexOf(card)) }.Open();
        });
    }

    static void AddFilm(SceneObject paper, WidgetData widget, Words data, ArticleFilms films)
    {
        if (!string.IsNullOrEmpty(data.Title)) paper.AddText(data.Title, TypeSize.Small, weight: Kit.Bold);
        var film = VideoPanel.Make(paper);
        film.Owner.Asks(height: FilmHeight);
        film.LoopPlayback = data.Looped;
        films.Add(film);
        Count(film, widget.ArticleId, data.Url);
        _ = film.LoadAsync(URLs.GetNewsVideoUrl(data.Url) ?? "");
    }

    /// <summary>Whether films are watched, and to their end.</summary>
    static void Count(VideoPanel film, string? article, string? url)
    {
        var (isLoaded, isPlayed, isCompleted) = (false, false, false);
        film.OnVideoLoaded.Add(_ => isLoaded = true);
        film.OnPlaybackStateChanged.Add(plays =>
        {
            if (plays && isLoaded && !isPlayed) Tell("has_been_played");
            isPlayed |= plays && isLoaded;
        });
        film.OnVideoCompleted.Add(() =>
        {
            if (!isCompleted) Tell("has_been_completed");
            isCompleted = true;
        });
        film.OnError.Add(message => Tell(isLoaded ? "playback_error" : "loading_error", "error", message));

        void Tell(string what, params string?[] more) => AnalyticsManager.Instance?.Track($"article.video.{what}", ["article_id", article, "url", url, .. more]);
    }
}
