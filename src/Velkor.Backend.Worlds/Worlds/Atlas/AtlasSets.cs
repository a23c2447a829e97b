namespace Velkor.Backend.Worlds.Atlas;

internal static class AtlasSets
{
    /// <summary>New sets go to the end, with a code of their own, whatever their year: each design's older issues keep their look.</summary>
    public static readonly SetRecipe[] All =
    [
        new("01", "Herbarium 2025", 2025, "Herbarium", "First Folio|Second Folio", 20, 3, "Pressed, labelled and still faintly glowing."),
        new("02", "Arcana 2025", 2025, "Arcana", "Rising|Setting", 18, 4, "Shuffle them. Draw one. Don't ask it anything."),
        new("03", "Cathedral 2025", 2025, "Cathedral", "Nave", 16, 3, "Windows for those who are drawn to the light."),
        new("04", "Lantern 2025", 2025, "Lantern", "Dusk|Midnight|Dawn", 14, 3, "Seen once, by lamplight, over deep water."),
        new("05", "Contour 2025", 2025, "Contour", "Realms", 18, 2, "Where to find them, if they want to be found."),
        new("06", "Herbarium 2026", 2026, "Herbarium", "Third Folio", 20, 3, "New finds, and three that escaped."),
        new("07", "Regalia 2026", 2026, "Regalia", "The Court", 15, 4, "Crowned heads of the undergrowth."),
        new("08", "Papercut 2026", 2026, "Papercut", "Folds", 18, 2, "Cut from the dark, one sheet at a time."),
        new("09", "Lantern 2026", 2026, "Lantern", "Dusk|Midnight", 16, 4, "The lamp is lit again."),
        new("10", "Arcana 2026", 2026, "Arcana", "Rising", 18, 4, "The second deck.", Availability.ComingSoon),
        new("11", "Woodblock 2023", 2023, "Woodblock", "Reeds|Embers", 16, 4, "The first prints, cut by lamplight."),
        new("12", "Constellation 2023", 2023, "Constellation", "Small Hours", 18, 4, "Some of them were stars before."),
        new("13", "Letterpress 2023", 2023, "Letterpress", "Plates", 20, 3, "Names as they were first written down."),
        new("14", "Blueprint 2024", 2024, "Blueprint", "Wings|Bells", 18, 2, "How they are built, as far as anybody knows."),
        new("15", "Borealis 2024", 2024, "Borealis", "Polar Night", 18, 4, "Those who follow the northern lights home."),
        new("16", "Monolith 2024", 2024, "Monolith", "One", 16, 3, "One colour, one number, one visitor."),
        new("17", "Playground 2024", 2024, "Playground", "Circles|Squares", 16, 3, "What children see at the window."),
        new("18", "Mint 2024", 2024, "Mint", "First Issue", 18, 3, "Legal tender in three realms. Please don't fold the wings."),
        new("19", "Afterglow 2025", 2025, "Afterglow", "Sunset|Midnight", 16, 4, "The hour between the sun and the lamps."),
        new("20", "Woodblock 2025", 2025, "Woodblock", "Moths|Moons", 16, 3, "A softer wood, a rounder moon."),
        new("21", "Constellation 2025", 2025, "Constellation", "Rising Signs", 18, 4, "Charted from a rooftop, with a blanket and a thermos flask."),
        new("22", "Contour 2026", 2026, "Contour", "Marshes|Heights", 18, 3, "The paths that they take when nobody is looking."),
        new("23", "Cathedral 2026", 2026, "Cathedral", "Choir|Crypt", 15, 4, "They sing. Bring a candle."),
        new("24", "Blueprint 2026", 2026, "Blueprint", "Lanterns", 18, 3, "Corrected drawings, with the feelers on the right side."),
        new("25", "Letterpress 2026", 2026, "Letterpress", "Plates", 18, 3, "The last of the old ink.", Availability.SoldOut),
    ];
}
