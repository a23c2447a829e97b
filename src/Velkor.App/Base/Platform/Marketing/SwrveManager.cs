using System.Collections;
using System.Text.Json;

namespace Velkor.Marketing;

/// <summary>
/// The remote configuration: one resource for each section, fetched from the backend at the start. What it holds comes before the settings
/// built into the app. The start waits for it a second at most; a later answer counts from then on, and a failed request is made again. Whoever
/// comes back to the app gets the latest.
/// </summary>
public sealed class SwrveManager : StartupSingleton<SwrveManager>, IStartupSystemAsync, IConfig
{
    const double MostSecondsToWait = 1, FirstPause = 0.5, LongestPause = 300;

    readonly Dictionary<(ConfigSection, string, Type), object?> converted = [];
    Dictionary<string, Dictionary<string, string>> resources = [];
    Task? fetching;

    /// <summary>The values have come. Told once.</summary>
    public event Action? OnSwrveReady;
    public bool IsSwrveReady { get; private set; }

    public async Task<bool> StartupAsync()
    {
        fetching ??= Fetch();
        await Task.WhenAny(fetching, Wait.RealSeconds(MostSecondsToWait).AsTask());
        return true;
    }

    async Task Fetch()
    {
        var answer = await ConfigurationService.Instance.GetResources();
        for (var pause = FirstPause; !answer.HasData; pause = Math.Min(pause * 2, LongestPause))
        {
            await Wait.RealSeconds(pause);
            answer = await ConfigurationService.Instance.GetResources();
        }
        resources = answer.Data;
        IsSwrveReady = true;
        OnSwrveReady?.Invoke();
        GlobalEventDispatcher.Instance?.dispatcher.AddListener<AppRefocusedEvent>(_ => RoutineManager.Start(Renew));
    }

    async Task Renew(CancellationToken token)
    {
        if ((await ConfigurationService.Instance.GetResources(token)).Data is not { } latest) return;
        resources = latest;
        converted.Clear();
    }

    public bool TryGetConfigValue<T>(ConfigSection section, string key, out T? value)
    {
        value = default;
        if (!resources.TryGetValue(section.ToString(), out var resource) || !resource.TryGetValue(key, out var text)) return false;
        var isList = typeof(IList).IsAssignableFrom(typeof(T));
        // a list that is there but means "none"
        if (isList && (text == "" || text.Equals("null", StringComparison.OrdinalIgnoreCase))) return true;
        if (!converted.TryGetValue((section, key, typeof(T)), out var held))
        {
            if (isList) held = ReadList(text, typeof(T));
            else IniSettings.TryConvert(text, typeof(T), out held);
            if (held is null) GELog.LogError($"Cannot convert value '{text}' to type: {typeof(T).Name}");
            converted[(section, key, typeof(T))] = held;
        }
        if (held is not T found) return false;
        value = found;
        return true;
    }

    // Lists are JSON here, with texts in quotes; each item is then read like a single value.
    static IList? ReadList(string text, Type type)
    {
        try
        {
            using var json = JsonDocument.Parse(text);
            var list = (IList)Activator.CreateInstance(type)!;
            foreach (var item in json.RootElement.EnumerateArray())
            {
                if (!IniSettings.TryConvert(item.ToString(), type.GetGenericArguments()[0], out var value)) return null;
                list.Add(value);
            }
            return list;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            return null;
        }
    }
}
