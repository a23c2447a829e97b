using Velkor.Backend.Worlds;

namespace Velkor.Backend.Games;

/// <summary>Something that counts for whoever did it, and the score after it.</summary>
internal readonly record struct Happening(DateTimeOffset At, Person Who, string Play, double Points, int Home, int Away);

/// <summary>Somebody on the day of a game.</summary>
internal sealed class Player(Person who, double skill)
{
    public Person Who => who;
    public double Skill => skill;
    public bool HasPlayed { get; set; }
}

/// <summary>A club's people in one game: those who take turns, and those who throw.</summary>
internal sealed class Side(Player[] players, Player[] pitchers)
{
    int turn, pitcher, faced;

    public int Score { get; set; }
    public int Count => players.Length;
    public Player LastUp => players[(turn + players.Length - 1) % players.Length];
    public Player Pitcher => pitchers[pitcher];
    public bool HasStarter => pitcher == 0;
    public IEnumerable<Person> WhoPlayed => players.Concat(pitchers).Where(player => player.HasPlayed).Select(player => player.Who);

    public Player NextUp()
    {
        var player = players[turn++ % players.Length];
        player.HasPlayed = true;
        return player;
    }

    /// <summary>Who starts throws to some two dozen; then comes one after the other, and the best of them when a small lead is to be kept.</summary>
    public Player Face(int inning, int lead, ref Dice dice)
    {
        var last = pitchers.Length - 1;
        if (inning >= 9 && lead is > 0 and <= 3 && pitcher < last && faced > 0) (pitcher, faced) = (last, 0);
        else if (pitcher < last - 1 && faced >= (HasStarter ? 21 + dice.Next(7) : 4 + dice.Next(4))) (pitcher, faced) = (pitcher + 1, 0);
        faced++;
        Pitcher.HasPlayed = true;
        return Pitcher;
    }
}

/// <summary>Writes down what happens while a game is played.</summary>
internal sealed class Course(Sport sport, string name, Side home, Side away)
{
    /// <summary>In minutes. The last games begin two hours before the evening ends.</summary>
    const double Longest = 118;

    readonly List<(double Minute, Person Who, string Play, int Home, int Away)> plays = [];
    double minute;

    public Dice Dice = new(name);
    public Side Home => home;
    public Side Away => away;

    public void Pause(double from, double to) => minute += Dice.Between(from, to);

    public void Add(Player player, string play)
    {
        plays.Add((minute, player.Who, play, home.Score, away.Score));
        minute += 1 / 60.0;
    }

    public string? Draw(string where, double skill)
    {
        var left = Dice.Next();
        foreach (var (play, chance) in Sport.Chances[where])
            if ((left -= play is "strikeout" or "moult" ? chance / skill : chance * skill) < 0) return play;
        return null;
    }

    public Happening[] Finish(DateTimeOffset start)
    {
        var pace = Math.Min(1, Longest / minute);
        return [.. plays.Select(play => new Happening(start.AddMinutes(play.Minute * pace), play.Who, play.Play, sport.Plays[play.Who.Position.Group].First(known => known.Key == play.Play).Points, play.Home, play.Away))];
    }
}

/// <summary>Nine innings, and as many more as it takes.</summary>
internal sealed class Ballgame(Course course)
{
    int inning;
    Player?[] bases = [];

    bool IsOver => inning >= 9 && course.Home.Score > course.Away.Score;

    public void Play()
    {
        var (home, away) = (course.Home, course.Away);
        for (inning = 1; inning <= 9 || home.Score == away.Score; inning++)
        {
            Bat(away, home);
            if (!IsOver) Bat(home, away);
        }
        var (winner, lead) = home.Score > away.Score ? (home, home.Score - away.Score) : (away, away.Score - home.Score);
        if (lead <= 3 && !winner.HasStarter) course.Add(winner.Pitcher, "save");
    }

    void Bat(Side batting, Side fielding)
    {
        course.Pause(1.4, 2.2);
        // From the tenth on somebody stands on second base already, or it would go on until midnight.
        bases = [null, inning > 9 ? batting.LastUp : null, null];
        for (var outs = 0; outs < 3;)
        {
            var pitcher = fielding.Face(inning, fielding.Score - batting.Score, ref course.Dice);
            var batter = batting.NextUp();
            course.Pause(0.7, 1.5);
            if (bases is [{ } runner, null, _] && course.Dice.Chance(0.07))
            {
                (bases[0], bases[1]) = (null, runner);
                course.Add(runner, "stolen_base");
            }
            var play = course.Draw("plate", batter.Skill / pitcher.Skill);
            if (play is not null) course.Add(batter, play);
            if (play is "strikeout" or "walk") course.Add(pitcher, play);
            else if (play is not null) course.Add(pitcher, "hit_allowed");
            switch (play)
            {
                case "strikeout": outs++; break;
                case "walk": Walk(batting, batter); break;
                case "single": Advance(batting, batter, 1); break;
                case "double": Advance(batting, batter, 2); break;
                case "triple": Advance(batting, batter, 3); break;
                case "home_run": Advance(batting, batter, 4); break;
                default: outs += PutOut(batting, batter, outs); break;
            }
            if (batting == course.Home && IsOver) return;
        }
        course.Add(fielding.Pitcher, "inning");
    }

    void Walk(Side batting, Player batter)
    {
        if (bases is [{ }, { }, { } third]) Score(batting, third, batter);
        if (bases is [{ }, { } second, _]) bases[2] = second;
        if (bases[0] is { } first) bases[1] = first;
        bases[0] = batter;
    }

    void Advance(Side batting, Player batter, int by)
    {
        for (var from = 2; from >= 0; from--)
        {
            if (bases[from] is not { } runner) continue;
            bases[from] = null;
            var to = from + by + (course.Dice.Chance(from == 1 ? 0.6 : 0.35) ? 1 : 0);
            if (to < 3 && bases[to] is not null) to--;
            if (to < 3) bases[to] = runner; else Score(batting, runner, batter, by == 4);
        }
        if (by < 4) bases[by - 1] = batter; else Score(batting, batter, batter, true);
    }

    /// <summary>Mostly one is out. Some hits are long enough for the runner on third, others cost two.</summary>
    int PutOut(Side batting, Player batter, int outs)
    {
        if (outs < 2 && bases[2] is { } runner && course.Dice.Chance(0.35))
        {
            bases[2] = null;
            Score(batting, runner, batter);
        }
        else if (outs < 2 && bases[0] is not null && course.Dice.Chance(0.2))
        {
            bases[0] = null;
            return 2;
        }
        return 1;
    }

    // Once the home side leads in the last inning, only a home run brings in all who are on their way.
    void Score(Side batting, Player runner, Player batter, bool isHomeRun = false)
    {
        if (batting == course.Home && IsOver && !isHomeRun) return;
        batting.Score++;
        course.Add(runner, "run");
        course.Add(batter, "run_batted_in");
    }
}

/// <summary>Two realms at one lamp, from dusk to dawn. Each light counts one, an eclipse three.</summary>
internal sealed class LampNight(Course course)
{
    const int Watches = 4;

    Player? atLamp;
    Side? called;

    public void Play()
    {
        var (home, away) = (course.Home, course.Away);
        for (var turn = 0; turn < Watches * home.Count || home.Score == away.Score; turn++)
        {
            if (turn % home.Count == 0) course.Pause(2, 3);
            var (first, second) = turn % 2 == 0 ? (away, home) : (home, away);
            Fly(first);
            Fly(second);
        }
    }

    void Fly(Side side)
    {
        var who = side.NextUp();
        course.Pause(1.5, 2.3);
        var start = course.Draw("dark", who.Skill);
        if (start is not null) course.Add(who, start);
        if (start != "flight") return;
        var play = called == side ? "glow" : course.Draw("lamp", who.Skill);
        called = null;
        switch (play)
        {
            case "song": called = side; break; // whoever comes next of the same realm will glow
            case "duel" when atLamp is { } rival && rival.Who.Club != who.Who.Club:
                if (course.Dice.Chance(rival.Skill / (rival.Skill + who.Skill))) who = rival;
                break;
            case "duel": play = "glow"; break; // nobody there to fight with
        }
        if (play == "glow") side.Score++;
        if (play == "eclipse") side.Score += 3;
        if (play is not null) course.Add(who, play);
        atLamp = who;
    }
}

