using System.Text.Json;
using Velkor.Redemption;

namespace Velkor.Missions;

/// <summary>What is remembered of the missions from one look at them to the next.</summary>
static class MissionMemory
{
    /// <summary>How much of each mission was done when the person last saw it.</summary>
    static PersonalPrefRecord<string> SeenBefore => QurelPlayerPrefs.OfEdition("Mission_View");

    /// <summary>Whether the sections of the page are open, by their terms.</summary>
    static readonly PersonalPrefRecord<string> openSections = new("Mission_Collapsed_States", "");

    /// <summary>Those that were handed in, and nobody has seen what they bring.</summary>
    static KeptUntilSeen<QuestInstanceData> Unseen => new("unseen_missions", Mission.PressOf);

    public static Dictionary<string, int> Viewed => Read<int>(SeenBefore);

    /// <param name="all">Those that there are. Others are forgotten.</param>
    /// <param name="seen">Those among them that the person sees now.</param>
    public static void MarkViewed(IEnumerable<Mission> all, IReadOnlyCollection<Mission> seen)
    {
        var before = Viewed;
        Write(SeenBefore, all.Where(mission => seen.Contains(mission) || before.ContainsKey(mission.InstanceId))
            .ToDictionary(static mission => mission.InstanceId, mission => seen.Contains(mission) ? mission.CurrentCount : before[mission.InstanceId]));
    }

    public static bool IsOpen(string section) => Read<bool>(openSections).GetValueOrDefault(section, true);

    public static void SetOpen(string section, bool isOpen) => Write(openSections, new Dictionary<string, bool>(Read<bool>(openSections)) { [section] = isOpen });

    public static void Keep(Mission mission) => Unseen.Keep(mission.Data);

    public static void Tidy() => Unseen.Tidy();

    /// <summary>The backend may have paid for some, and its answer was lost: they stay until the person has seen what they bring.</summary>
    public static IEnumerable<Mission> WithLost(IEnumerable<Mission> missions)
    {
        var lost = Unseen.All.ConvertAll(static mission => new Mission(mission));
        return lost.Concat(missions.Where(mission => !lost.Exists(other => other.InstanceId == mission.InstanceId)));
    }

    static Dictionary<string, T> Read<T>(PlayerPrefRecord<string> record)
    {
        try
        {
            return record.p_Value == "" ? [] : JsonSerializer.Deserialize<Dictionary<string, T>>(record.p_Value) ?? [];
        }
        catch (JsonException exception)
        {
            GELog.LogWarning($"What was remembered as {record.Key} can't be read: {exception.Message}");
            return [];
        }
    }

    static void Write<T>(PlayerPrefRecord<string> record, Dictionary<string, T> values)
    {
        var text = JsonSerializer.Serialize(values);
        if (text != record.p_Value) record.p_Value = text;
    }
}
