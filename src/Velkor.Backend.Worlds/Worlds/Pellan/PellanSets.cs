namespace Velkor.Backend.Worlds.Pellan;

internal static class PellanSets
{
    /// <summary>In the order of their release; new sets go to the end, with a code of their own.</summary>
    public static readonly SetRecipe[] All =
    [
        new("01", "Heritage 2023", 2023, "Heritage", "Spring|Autumn", 22, 3, "The first season as it will be remembered: ribbons, pennants and a painted sky.", "Die erste Saison, wie man sich an sie erinnern wird: Bänder, Wimpel und ein gemalter Himmel."),
        new("02", "Letterpress 2023", 2023, "Letterpress", "Portfolio", 24, 3, "Two inks, one press, and names as tall as the paper allows.", "Zwei Farben, eine Presse und Namen, so groß, wie es das Papier erlaubt."),
        new("03", "Floodlight 2023", 2023, "Floodlight", "First Half|Second Half", 20, 3, "Night games, when the roof hums and every shadow has an edge.", "Abendspiele, wenn das Dach summt und jeder Schatten eine Kante hat."),
        new("04", "Monolith 2023", 2023, "Monolith", "One", 18, 0, "One colour, one number, one face.", "Eine Farbe, eine Nummer, ein Gesicht."),
        new("05", "Mint 2023", 2023, "Mint", "First Issue", 20, 3, "Engraved portraits with a face value. Not accepted at the ticket office.", "Gestochene Porträts mit Nennwert. An der Stadionkasse nicht gültig."),
        new("06", "Velocity 2023", 2023, "Velocity", "Launch|Overdrive", 18, 2, "The fastest feet and arms of the season, caught between two blinks.", "Die schnellsten Beine und Arme der Saison, eingefangen zwischen zwei Wimpernschlägen."),
        new("07", "Blueprint 2023", 2023, "Blueprint", "Sheet One", 20, 2, "Every great play has a plan. These are the plans.", "Jeder große Spielzug hat einen Plan. Das hier sind die Pläne."),
        new("08", "Woodblock 2023", 2023, "Woodblock", "Sun|Tide", 16, 3, "Cut by hand, printed slowly, gone quickly.", "Von Hand geschnitten, langsam gedruckt, schnell vergriffen."),
        new("09", "Heritage 2024", 2024, "Heritage", "Spring|Autumn", 22, 3, "A second drawer full of summers.", "Eine zweite Schublade voller Sommer."),
        new("10", "Letterpress 2024", 2024, "Letterpress", "Portfolio|Proofs", 18, 3, "The printers have found new inks.", "Die Druckerei hat neue Farben gefunden."),
        new("11", "Floodlight 2024", 2024, "Floodlight", "First Half|Second Half|Finals", 18, 4, "Three waves of light, up to the last out of the finals.", "Drei Wellen aus Licht, bis zum letzten Aus der Finalspiele."),
        new("12", "Contour 2024", 2024, "Contour", "Lowlands|Highlands", 18, 3, "Where they come from, drawn in lines of equal height.", "Woher sie kommen, gezeichnet in Linien gleicher Höhe."),
        new("13", "Regalia 2024", 2024, "Regalia", "The Gala", 16, 4, "Black lacquer and gold for those who won something.", "Schwarzer Lack und Gold für alle, die etwas gewonnen haben."),
        new("14", "Bubblegum 2024", 2024, "Bubblegum", "Strawberry|Blueberry", 20, 2, "Peel, stick, trade at break time.", "Abziehen, aufkleben, in der Pause tauschen."),
        new("15", "Constellation 2024", 2024, "Constellation", "Northern Sky", 18, 4, "Join the stars and you get a fastball.", "Verbinde die Sterne, und du bekommst einen Fastball."),
        new("16", "Velocity 2024", 2024, "Velocity", "Launch|Overdrive", 18, 3, "Faster still.", "Noch schneller."),
        new("17", "Playground 2024", 2024, "Playground", "Circles|Squares", 18, 2, "The game taken apart into its building blocks.", "Das Spiel, zerlegt in seine Bauklötze."),
        new("18", "Cathedral 2024", 2024, "Cathedral", "Nave", 15, 5, "Saints of the infield, in glass and lead.", "Heilige des Infields, in Glas und Blei."),
        new("19", "Floodlight 2025", 2025, "Floodlight", "First Half|Second Half|Finals", 20, 4, "More lamps, longer shadows.", "Mehr Lampen, längere Schatten."),
        new("20", "Afterglow 2025", 2025, "Afterglow", "Sunset|Midnight", 18, 4, "The last game of a hot summer, dreamt by an old game console.", "Das letzte Spiel eines heißen Sommers, geträumt von einer alten Spielkonsole."),
        new("21", "Heritage 2025", 2025, "Heritage", "Spring|Autumn", 22, 3, "For those who still keep their cards in a biscuit tin.", "Für alle, die ihre Karten noch in einer Keksdose aufheben."),
        new("22", "Papercut 2025", 2025, "Papercut", "First Cut", 20, 3, "Six sheets of coloured paper and a steady hand.", "Sechs Bogen buntes Papier und eine ruhige Hand."),
        new("23", "Woodblock 2025", 2025, "Woodblock", "Sun|Tide", 16, 3, "The same cherry wood, a new sun.", "Dasselbe Kirschholz, eine neue Sonne."),
        new("24", "Mint 2025", 2025, "Mint", "Second Issue", 20, 3, "The new series, with better curves and the same exchange rate.", "Die neue Serie, mit schöneren Kurven und demselben Wechselkurs."),
        new("25", "Monolith 2025", 2025, "Monolith", "Two", 18, 3, "Still nothing but a colour, a number and a face.", "Noch immer nichts als eine Farbe, eine Nummer und ein Gesicht."),
        new("26", "Borealis 2025", 2025, "Borealis", "Polar Night", 18, 4, "Portraits by the light of the northern sky.", "Porträts im Licht des Nordhimmels."),
        new("27", "Regalia 2025", 2025, "Regalia", "The Gala|The Encore", 14, 4, "The second gala. Dress code: gold.", "Die zweite Gala. Kleiderordnung: Gold."),
        new("28", "Bubblegum 2025", 2025, "Bubblegum", "Cherry|Lime", 20, 2, "", ""),
        new("29", "Blueprint 2025", 2025, "Blueprint", "Sheet Two", 20, 3, "Revised drawings for revised swings.", "Überarbeitete Zeichnungen für überarbeitete Schwünge."),
        new("30", "Playground 2025", 2025, "Playground", "Circles|Squares|Stripes", 15, 2, "New blocks in the box.", "Neue Klötze in der Kiste."),
        new("31", "Floodlight 2026", 2026, "Floodlight", "First Half|Second Half", 24, 5, "This season, under the lights.", "Diese Saison, im Flutlicht."),
        new("32", "Heritage 2026", 2026, "Heritage", "Spring", 24, 3, "This spring, already looking like a memory.", "Dieser Frühling, der schon jetzt wie eine Erinnerung aussieht."),
        new("33", "Constellation 2026", 2026, "Constellation", "Northern Sky|Southern Sky", 16, 4, "A second chart, for the other half of the night.", "Eine zweite Sternkarte, für die andere Hälfte der Nacht."),
        new("34", "Velocity 2026", 2026, "Velocity", "Launch", 20, 3, "Measured, disputed, printed.", "Gemessen, angezweifelt, gedruckt."),
        new("35", "Contour 2026", 2026, "Contour", "Coastline", 20, 3, "A map of the season so far.", "Eine Landkarte der bisherigen Saison."),
        new("36", "Cathedral 2026", 2026, "Cathedral", "Nave|Choir", 14, 5, "New windows, same light.", "Neue Fenster, dasselbe Licht."),
        new("37", "Letterpress 2026", 2026, "Letterpress", "Portfolio", 20, 3, "Fresh ink. Mind your fingers.", "Frische Farbe. Vorsicht mit den Fingern.", Availability.SoldOut),
        new("38", "Papercut 2026", 2026, "Papercut", "First Cut|Second Cut", 16, 3, "Deeper layers, sharper knives.", "Tiefere Schichten, schärfere Messer."),
        new("39", "Afterglow 2026", 2026, "Afterglow", "Sunset", 20, 4, "Summer comes back with a louder synthesiser.", "Der Sommer kommt zurück, mit einem lauteren Synthesizer.", Availability.ComingSoon),
        new("40", "Borealis 2026", 2026, "Borealis", "Polar Night", 18, 4, "The sky is being rehearsed.", "Der Himmel wird noch geprobt.", Availability.ComingSoon),
    ];
}
