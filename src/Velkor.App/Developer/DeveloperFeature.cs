namespace Velkor.Developer;

/// <summary>Scenes for those who build the app. They open with <c>--scene NAME</c> and are reached from nowhere else.</summary>
public sealed class DeveloperFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.Scene("Widgets", WidgetsScene.Build);
        book.Scene("Things", ThingsScene.Build);
        book.Scene("Machines", MachinesScene.Build);
        book.Scene("Together", TogetherScene.Build);
        book.Scene("Crafts", CraftsScene.Build);
        book.Scene("Mission cards", MissionsScene.Build);
        book.Scene("Popups", PopupsScene.Build);
        book.Scene("Bulletins", BulletinsScene.Build);
        book.Scene("Choices", ChoicesScene.Build);
        book.Scene("Carousels", CarouselsScene.Build);
        book.Scene("Trays", TraysScene.Build);
        book.Scene("Counts", CountsScene.Build);
        book.Scene("Film", FilmScene.Build);
        book.Scene("Small widgets", SmallWidgetsScene.Build);
        book.Scene("Tilt", TiltScene.Build);
        book.Scene("Living card", LivingCardScene.Build);
        book.Scene("Effects", EffectsScene.Build);
        book.Scene("Decoration", DecorationScene.Build);
        book.Scene("Shows", ShowsScene.Build);
        book.Scene("Motion", MotionScene.Build);
        book.Scene("Levels", LevelsScene.Build);
        book.Scene("Pictures", PicturesScene.Build);
        book.Scene("Cards", CardsScene.Build);
        book.Scene("Items", ItemsScene.Build);
        book.Scene("Card parts", CardPartsScene.Build);
        book.Scene("Card fields", CardFieldsScene.Build);
        book.Scene("Card values", CardsScene.BuildValues);
    }
}
