using System.Diagnostics;
using System.Diagnostics.Tracing;
using System.Reflection;
using System.Reflection.Emit;

namespace Velkor.Benchmarks;

/// <summary>
/// Writes down which methods a start of the published app still has to compile: above all generic ones that only the runtime puts together, as for
/// JSON and for what is awaited. The next publishing compiles them, too. What the code no longer has is passed over then.
/// </summary>
static class StartProfile
{
    const string FileVariable = "VELKOR_START_PROFILE";
    static readonly TimeSpan watched = TimeSpan.FromSeconds(15);

    public static void Renew()
    {
        var profile = Path.Combine(Published.Repository, "src/Velkor.Desktop/start.mibc");
        // what is compiled already would not be seen
        Write([], profile);
        Published.Make("src/Velkor.Desktop");
        var folder = Directory.CreateTempSubdirectory("velkor-start-").FullName;
        AppInWindow.Run(folder, static (_, _) => Task.CompletedTask, static (_, _) => Task.CompletedTask);
        var start = new ProcessStartInfo(Published.Program("Velkor.Desktop"), ["--data", folder]);
        start.Environment["DOTNET_STARTUP_HOOKS"] = typeof(StartupHook).Assembly.Location;
        start.Environment[FileVariable] = profile;
        using (var app = Process.Start(start)!) app.WaitForExit();
        Directory.Delete(folder, recursive: true);
        Console.WriteLine($"{profile} has {new FileInfo(profile).Length / 1024} KB.");
    }

    /// <summary>Runs inside the published app, and ends it.</summary>
    public static void Watch()
    {
        var compiled = new CompiledMethods();
        new Thread(End).Start();

        void End()
        {
            Thread.Sleep(watched);
            Write(compiled.Find(), Environment.GetEnvironmentVariable(FileVariable)!);
            Environment.Exit(0);
        }
    }

    // The compiler reads profiles as an assembly: a method lists groups, and the methods of a group list what they name as tokens.
    static void Write(IEnumerable<MethodInfo> methods, string file)
    {
        var assembly = new PersistedAssemblyBuilder(new AssemblyName("start"), typeof(object).Assembly);
        var module = assembly.DefineDynamicModule("start");
        var group = Begin("Start");
        foreach (var method in methods)
        {
            group.Code.Emit(OpCodes.Ldtoken, method);
            group.Code.Emit(OpCodes.Pop);
        }
        group.Code.Emit(OpCodes.Ret);
        var (_, groups) = Begin("AssemblyDictionary");
        groups.Emit(OpCodes.Ldstr, typeof(object).Assembly.GetName().Name!);
        groups.Emit(OpCodes.Ldtoken, group.Method);
        groups.Emit(OpCodes.Pop);
        groups.Emit(OpCodes.Ret);
        module.CreateGlobalFunctions();
        assembly.Save(file);

        (MethodBuilder Method, ILGenerator Code) Begin(string name)
        {
            var method = module.DefineGlobalMethod(name, MethodAttributes.Public | MethodAttributes.Static, typeof(void), []);
            return (method, method.GetILGenerator());
        }
    }

    /// <summary>Hears of each method that the runtime compiles.</summary>
    sealed class CompiledMethods : EventListener
    {
        const EventKeywords compiling = (EventKeywords)0x10;
        const uint isDynamic = 1;

        readonly HashSet<(nint Handle, string Type)> heard = [];

        protected override void OnEventSourceCreated(EventSource source)
        {
            if (source.Name == "Microsoft-Windows-DotNETRuntime") EnableEvents(source, EventLevel.Verbose, compiling);
        }

        protected override void OnEventWritten(EventWrittenEventArgs e)
        {
            if (e.EventName?.StartsWith("MethodLoadVerbose", StringComparison.Ordinal) != true || ((uint)e.Payload![5]! & isDynamic) != 0) return;
            lock (heard) heard.Add(((nint)(ulong)e.Payload[0]!, (string)e.Payload[6]!));
        }

        public List<MethodInfo> Find()
        {
            var assemblies = AppDomain.CurrentDomain.GetAssemblies();
            lock (heard) return [.. heard.Select(Resolve).OfType<MethodInfo>().Where(static method => method.Module != typeof(StartProfile).Module)];

            MethodBase? Resolve((nint Handle, string Type) method)
            {
                try
                {
                    var type = Type.GetType(method.Type, null, (_, name, _) => assemblies.Select(assembly => assembly.GetType(name)).FirstOrDefault(static found => found is not null));
                    return type is null ? null : MethodBase.GetMethodFromHandle(RuntimeMethodHandle.FromIntPtr(method.Handle), type.TypeHandle);
                }
                catch (Exception problem) when (problem is ArgumentException or TypeLoadException)
                {
                    // several assemblies have a type of that name, and this is another's
                    return null;
                }
            }
        }
    }
}
