/*
 * Keeps floats, booleans and triggers alike as doubles in one array, in the order of the graph's
 * parameters. An unknown name, or a missing graph, logs a warning; writing then does nothing and
 * reading gives 0 or false.
 */
namespace Velkor.Engine;

public sealed partial class Animator
{
    double[] values = [];

    public void SetTrigger(NameId name) => Write(name, 1);
    public void ResetTrigger(NameId name) => Write(name, 0);
    public void SetFloat(NameId name, float value) => Write(name, value);
    public void SetBool(NameId name, bool value) => Write(name, value ? 1 : 0);
    public float GetFloat(NameId name) => (float)Read(name);
    public bool GetBool(NameId name) => Read(name) != 0;

    void Write(NameId name, double value)
    {
        if (IndexOf(name) is { } index) values[index] = value;
    }

    double Read(NameId name) => IndexOf(name) is { } index ? values[index] : 0;

    int? IndexOf(NameId name)
    {
        var index = graph?.IndexOfParameter(name) ?? -1;
        if (index >= 0) return index;
        Stage.Run.Log.Warning($"{this} has no parameter '{name}'.");
        return null;
    }

    void ResetParameters()
    {
        // Without a graph the array is empty, so the graph is not touched here.
        for (var i = 0; i < values.Length; i++) values[i] = graph!.Parameters[i].Default;
    }
}
