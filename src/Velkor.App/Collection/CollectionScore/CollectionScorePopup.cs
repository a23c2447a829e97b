using Velkor.CollectionScore;
using Velkor.Engine.Text;
using Velkor.UI;

namespace Velkor;

/// <summary>Shows what a collection is worth. Where it stands among all others follows when the server has said so.</summary>
public sealed class CollectionScorePopup : PopupPanel
{
    /// <summary>Below this nobody is told how many are better.</summary>
    const int MinimumCollectionScore = 25;

    public void Initialize(double score, int cards)
    {
        SetTitle(I2Loc.Get("Popups/COLLECTION_SCORE"));
        SetMessage(null);
        SetThing(URLs.GetPropImageUrl("place-collection"));
        SetConfirmText(I2Loc.Get("Common/Ok"));
        Content.SetActive(true);
        Content.AddTitle(Math.Round(score, 2, MidpointRounding.AwayFromZero).ToString("N2", CultureUtility.Current), TypeSize.Display, TextAlign.Centre);
        var place = Content.AddText(" ", align: TextAlign.Centre);
        var count = I2Loc.GetPlural("Common/CARDS_PLURAL", cards).Replace("{0}", UIUtility.FormatRoundedNumber(cards), StringComparison.Ordinal);
        Content.AddQuietText(I2Loc.Get("Common/CARDS_IN_COLLECTION", count), align: TextAlign.Centre);
        if (score < MinimumCollectionScore) place.Text = I2Loc.Get("Common/COLLECTION_SCORE_TOO_LOW", $"{MinimumCollectionScore}");
        else if (CollectionScorePercentileManager.Instance is { } percentiles) ShowPlace(place, score, percentiles);
    }

    void ShowPlace(Label place, double score, CollectionScorePercentileManager percentiles) =>
        Run(async _ =>
        {
            var table = await percentiles.FetchCollectionScorePercentiles();
            if (place.IsDestroyed) return;
            place.ShowOrHide(table is null ? "" : I2Loc.Get("ProfileMenu/COLLECTION_SCORE_POPUP_PERCENTILE", BestShare(table.GetPercentile(score)).ToString("0", CultureUtility.Current)));
        });

    /// <summary>Among the best how many of a hundred somebody is who has reached a share of all thresholds.</summary>
    internal static float BestShare(float reached) => reached >= 1 ? 1 : Math.Clamp((1 - reached) * 100, 0, 100);
}
