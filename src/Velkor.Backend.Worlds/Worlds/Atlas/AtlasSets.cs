namespace Velkor.Backend.Worlds.Atlas;

internal static class AtlasSets
{
    /// <summary>New sets go to the end, with a code of their own, whatever their year: each design's older issues keep their look.</summary>
    public static readonly SetRecipe[] All =
    [
        new("01", "Herbarium 2025", 2025, "Herbarium", "First Folio|Second Folio", 20, 3, "Pressed, labelled and still faintly glowing.", "Gepresst, beschriftet und noch immer schwach leuchtend."),
        new("02", "Arcana 2025", 2025, "Arcana", "Rising|Setting", 18, 4, "Shuffle them. Draw one. Don't ask it anything.", "Mische sie. Zieh eine. Frag sie nichts."),
        new("03", "Cathedral 2025", 2025, "Cathedral", "Nave", 16, 3, "Windows for those who are drawn to the light.", "Fenster für alle, die es zum Licht zieht."),
        new("04", "Lantern 2025", 2025, "Lantern", "Dusk|Midnight|Dawn", 14, 3, "Seen once, by lamplight, over deep water.", "Einmal gesehen, bei Lampenlicht, über tiefem Wasser."),
        new("05", "Contour 2025", 2025, "Contour", "Realms", 18, 2, "Where to find them, if they want to be found.", "Wo man sie findet, wenn sie gefunden werden wollen."),
        new("06", "Herbarium 2026", 2026, "Herbarium", "Third Folio", 20, 3, "New finds, and three that escaped.", "Neue Funde, und drei, die entkommen sind."),
        new("07", "Regalia 2026", 2026, "Regalia", "The Court", 15, 4, "Crowned heads of the undergrowth.", "Gekrönte Häupter des Unterholzes."),
        new("08", "Papercut 2026", 2026, "Papercut", "Folds", 18, 2, "Cut from the dark, one sheet at a time.", "Aus dem Dunkel geschnitten, Bogen für Bogen."),
        new("09", "Lantern 2026", 2026, "Lantern", "Dusk|Midnight", 16, 4, "The lamp is lit again.", "Die Lampe brennt wieder."),
        new("10", "Arcana 2026", 2026, "Arcana", "Rising", 18, 4, "The second deck.", "Der zweite Stapel.", Availability.ComingSoon),
        new("11", "Woodblock 2023", 2023, "Woodblock", "Reeds|Embers", 16, 4, "The first prints, cut by lamplight.", "Die ersten Drucke, geschnitten bei Lampenlicht."),
        new("12", "Constellation 2023", 2023, "Constellation", "Small Hours", 18, 4, "Some of them were stars before.", "Manche von ihnen waren früher Sterne."),
        new("13", "Letterpress 2023", 2023, "Letterpress", "Plates", 20, 3, "Names as they were first written down.", "Namen, wie sie zuerst aufgeschrieben wurden."),
        new("14", "Blueprint 2024", 2024, "Blueprint", "Wings|Bells", 18, 2, "How they are built, as far as anybody knows.", "Wie sie gebaut sind, soweit das jemand weiß."),
        new("15", "Borealis 2024", 2024, "Borealis", "Polar Night", 18, 4, "Those who follow the northern lights home.", "Alle, die dem Nordlicht nach Hause folgen."),
        new("16", "Monolith 2024", 2024, "Monolith", "One", 16, 3, "One colour, one number, one visitor.", "Eine Farbe, eine Nummer, ein Besucher."),
        new("17", "Playground 2024", 2024, "Playground", "Circles|Squares", 16, 3, "What children see at the window.", "Was Kinder am Fenster sehen."),
        new("18", "Mint 2024", 2024, "Mint", "First Issue", 18, 3, "Legal tender in three realms. Please don't fold the wings.", "Gültiges Zahlungsmittel in drei Reichen. Bitte die Flügel nicht falten."),
        new("19", "Afterglow 2025", 2025, "Afterglow", "Sunset|Midnight", 16, 4, "The hour between the sun and the lamps.", "Die Stunde zwischen der Sonne und den Lampen."),
        new("20", "Woodblock 2025", 2025, "Woodblock", "Moths|Moons", 16, 3, "A softer wood, a rounder moon.", "Ein weicheres Holz, ein runderer Mond."),
        new("21", "Constellation 2025", 2025, "Constellation", "Rising Signs", 18, 4, "Charted from a rooftop, with a blanket and a thermos flask.", "Aufgezeichnet auf einem Dach, mit einer Decke und einer Thermoskanne."),
        new("22", "Contour 2026", 2026, "Contour", "Marshes|Heights", 18, 3, "The paths that they take when nobody is looking.", "Die Wege, die sie nehmen, wenn niemand hinsieht."),
        new("23", "Cathedral 2026", 2026, "Cathedral", "Choir|Crypt", 15, 4, "They sing. Bring a candle.", "Sie singen. Bring eine Kerze mit."),
        new("24", "Blueprint 2026", 2026, "Blueprint", "Lanterns", 18, 3, "Corrected drawings, with the feelers on the right side.", "Berichtigte Zeichnungen, mit den Fühlern auf der richtigen Seite."),
        new("25", "Letterpress 2026", 2026, "Letterpress", "Plates", 18, 3, "The last of the old ink.", "Der Rest der alten Farbe.", Availability.SoldOut),
    ];
}
