namespace Velkor.Backend.Worlds.Pellan;

internal static class PellanBiographies
{
    static readonly Biography[] characters =
    [
        new("Reads a game the way others read a map.", "Liest ein Spiel wie andere eine Landkarte.", "Lee un partido como otros leen un mapa."),
        new("Trains before the birds are up, and says so.", "Trainiert vor den ersten Vögeln und erzählt es gern.", "Entrena antes que los pájaros, y lo cuenta."),
        new("Hums on the field; the other side has learnt to fear the tune.", "Summt auf dem Feld; die Gegner fürchten die Melodie.", "Tararea en el campo; el rival ya teme la melodía."),
        new("Keeps every ball from a first season in a biscuit tin.", "Bewahrt alle Bälle der ersten Saison in einer Keksdose auf.", "Guarda en una lata todas las pelotas de su primera temporada."),
        new("Never argues with an umpire, only with the weather.", "Streitet nie mit dem Schiedsrichter, nur mit dem Wetter.", "Nunca discute con el árbitro, solo con el tiempo."),
        new("Has the quietest hands in the league.", "Hat die ruhigsten Hände der Liga.", "Tiene las manos más tranquilas de la liga."),
        new("Was told to slow down once, and was not seen again that inning.", "Sollte einmal langsamer machen und war danach nicht mehr zu sehen.", "Una vez le pidieron ir más despacio, y ya nadie le alcanzó."),
        new("Repairs old radios between games.", "Repariert zwischen den Spielen alte Radios.", "Arregla radios antiguas entre partidos."),
        new("Plays best when the floodlights come on.", "Spielt am besten, wenn das Flutlicht angeht.", "Juega mejor cuando se encienden los focos."),
        new("Writes a letter home after every win.", "Schreibt nach jedem Sieg einen Brief nach Hause.", "Escribe una carta a casa después de cada victoria."),
        new("Knows the name of every groundskeeper.", "Kennt jeden Platzwart beim Namen.", "Conoce por su nombre a cada jardinero del estadio."),
        new("Collects cards of everyone but themselves.", "Sammelt Karten von allen, nur nicht die eigenen.", "Colecciona cromos de todos, menos los propios."),
    ];

    public static Biography Of(Person person)
    {
        var dice = new Dice("biography " + person.Id);
        Biography character = dice.Pick(characters);
        return new Biography(
            $"From {person.Hometown}, with the {person.Club.Nickname} since {person.DebutYear}. {character.English}",
            $"Aus {person.Hometown}, seit {person.DebutYear} bei den {person.Club.Nickname}. {character.German}",
            $"De {person.Hometown}, en los {person.Club.Nickname} desde {person.DebutYear}. {character.Spanish}");
    }
}
