using Velkor.Backend.Soak;

// Long runs that prove what the ordinary tests only touch. Each ends with 0 when its promise held:
//   start              how long a backend needs until it listens
//   kill [times]       kills a backend at random moments and looks for lost changes
//   year [seeds] [first]   a busy world lives for a year, with all that can go wrong; the same seed lives the same year
//   trades [seeds]     people trade with each other all the time, some thousand times for each seed, with all that can go wrong
//   forge [requests]   sends malformed, replayed and forged requests
//   speed [rounds]     compares with a server that does nothing but answer
//   page               how long a page of new cards takes
//   sheet FILE [edition]   draws sixty cards of ten sets on one sheet, for eyes to judge
//   show FILE path…    draws any pictures side by side, such as images/props/wheel.png
// "serve" and "bare" are the servers that these runs start and kill.
return args switch
{
    ["start", ..] => await StartRun.Run(),
    ["kill", ..] => await KillRun.Run(Number(args, 1000)),
    ["year", _, var first] => await YearRun.Run(Number(args, 1), int.Parse(first, System.Globalization.CultureInfo.InvariantCulture)),
    ["year", ..] => await YearRun.Run(Number(args, 3), 1),
    ["trades", ..] => await YearRun.Trade(Number(args, 1)),
    ["forge", ..] => await ForgeRun.Run(Number(args, 100_000)),
    ["speed", ..] => await SpeedRun.Run(Number(args, 8)),
    ["page", ..] => await PageRun.Run(),
    ["sheet", var file] => SheetRun.Run(file, "pellan"),
    ["sheet", var file, var edition] => SheetRun.Run(file, edition),
    ["show", var file, .. var paths] => ShowRun.Run(file, paths),
    ["serve", var folder] => await ServerProcess.Serve(folder),
    ["bare", var folder] => await BareServer.Serve(folder),
    _ => Usage(),
};

static int Number(string[] args, int usual) => args.Length > 1 ? int.Parse(args[1], System.Globalization.CultureInfo.InvariantCulture) : usual;

static int Usage()
{
    Console.Error.WriteLine("start | kill [times] | year [seeds] [first] | trades [seeds] | forge [requests] | speed [rounds] | page | sheet FILE [edition] | show FILE path…");
    return 2;
}
