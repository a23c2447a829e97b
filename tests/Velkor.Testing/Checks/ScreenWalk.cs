using System.Reflection;
using Velkor.Caching;
using Velkor.Engine;

namespace Velkor.Testing;

/// <summary>For those who go through the whole app.</summary>
public static class ScreenWalk
{
    /// <summary>Somebody whom every backend knows, by their profile in this edition.</summary>
    public static string Collector => $"c0113c70-0000-4000-8000-{(int)GameConfig.App + 1:x4}00000000";

    /// <summary>Opens all screens and goes home. Tells what the app holds then.</summary>
    public static (int Objects, long PictureMemory) GoRound(AppDriver app)
    {
        foreach (var screen in Screens())
        {
            using (app.Run.Enter()) Navigator.Open(screen());
            Arrive(app);
        }
        NavigationManager.Existing.NavigateHome();
        Arrive(app);
        return (CountObjects(app.Stage.Root), MemoryCacheManager.Existing.PictureMemory);
    }

    /// <summary>Waits until the person has arrived.</summary>
    public static void Arrive(AppDriver app)
    {
        app.Until(static () => !NavigationManager.Existing.Navigating, what: "The end of all steps");
        app.Wait(0.3);
    }

    /// <summary>
    /// All screens that the edition has and that open with made-up names. Those that are about something which only the server knows are reached by
    /// presses, as people reach them.
    /// </summary>
    public static List<Func<LayoutTemplateData>> Screens()
    {
        var made = new List<Func<LayoutTemplateData>>();
        foreach (var method in typeof(LayoutDefinitions).GetMethods(BindingFlags.Public | BindingFlags.Static).Where(method => method.ReturnType == typeof(LayoutTemplateData)))
        {
            var definition = method.IsGenericMethodDefinition ? method.MakeGenericMethod(typeof(string)) : method;
            var arguments = definition.GetParameters().Select(Argument).ToArray();
            LayoutTemplateData Make() => (LayoutTemplateData)definition.Invoke(null, arguments)!;
            if (CanOpen(Make)) made.Add(Make);
        }
        return made;
    }

    static bool CanOpen(Func<LayoutTemplateData> screen)
    {
        try
        {
            return screen().Tabs.All(tab => EditionScreens.Has(tab.SceneName) && FeatureBook.Current.CanOpen(tab.Url, tab.InitializerData));
        }
        catch (TargetInvocationException exception) when (exception.InnerException is NullReferenceException or ArgumentNullException)
        {
            return false;
        }
    }

    static object? Argument(ParameterInfo parameter) => parameter.ParameterType switch
    {
        var type when type == typeof(string) => "id",
        var type when type == typeof(ProfileViewModel) => new ProfileViewModel(Collector, "AmberBinder"),
        var type when type == typeof(IReadOnlyList<string>) => new[] { "NavMenu/STORE", "NavMenu/HOME" },
        var type when type == typeof(IReadOnlyList<object>) => new object[] { "coins", "gems" },
        var type when type == typeof(IReadOnlyList<LayoutDefinitions.MailTabs>) => new[] { LayoutDefinitions.MailTabs.Threads, LayoutDefinitions.MailTabs.Inbox },
        var type when type.IsValueType => Activator.CreateInstance(type),
        _ => null,
    };

    public static int CountObjects(SceneObject item) => 1 + item.Children.Sum(CountObjects);
}
