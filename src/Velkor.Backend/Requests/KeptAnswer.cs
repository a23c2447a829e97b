using System.Text;
using System.Text.Json.Nodes;
using Velkor.Backend.Storage;

namespace Velkor.Backend.Requests;

/// <summary>What was answered to a press, so that the same press asked for again gets the same answer and changes nothing.</summary>
internal static class KeptAnswer
{
    /// <summary>So many of each person, whatever their clocks say. Of trifles as many more: nobody who marks card after card loses what they have paid for.</summary>
    const int Most = 100;

    const string Trifle = "trifle ";

    public static string Write(object answer) => Encoding.UTF8.GetString(Wire.Write(answer));
    public static object Read(string answer) => JsonNode.Parse(answer)!;

    public static bool Has(Store store, string profile, string press) => store.Any("SELECT 1 FROM core_answers WHERE profile_id = ?1 AND press = ?2", profile, press);

    /// <param name="press">What the client calls the press; without a name every request is one of its own.</param>
    public static object Of(Store store, string profile, string? press, DateTimeOffset now, Func<object> answer, bool isTrifle = false)
    {
        if (press is null) return answer();
        if (isTrifle) press = Trifle + press;
        if (store.First("SELECT answer FROM core_answers WHERE profile_id = ?1 AND press = ?2", static row => row.Text(0), profile, press) is { } before) return Read(before);
        var made = answer();
        // a clock that was ahead doesn't make the press of this moment the oldest
        store.Run("INSERT INTO core_answers SELECT ?1, ?2, ?3, max(?4, coalesce(max(at) + 1, 0)) FROM core_answers WHERE profile_id = ?1", profile, press, Write(made), now);
        store.Run(
            """
            DELETE FROM core_answers WHERE profile_id = ?1 AND press IN (
                SELECT press FROM core_answers WHERE profile_id = ?1 AND (instr(press, ?3) = 1) = ?4 ORDER BY at DESC LIMIT -1 OFFSET ?2)
            """, profile, Most, Trifle, isTrifle);
        return made;
    }
}
