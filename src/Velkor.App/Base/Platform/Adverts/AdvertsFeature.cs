namespace Velkor.Adverts;

/// <summary>Short films that bring coins.</summary>
public sealed class AdvertsFeature : Feature
{
    public override void Announce(FeatureBook book) => book.Popup(PopupKind.AdvertFilm, AdvertFilm.Build);
}
