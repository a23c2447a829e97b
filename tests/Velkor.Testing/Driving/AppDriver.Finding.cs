using System.Text;
using Velkor.Engine;

namespace Velkor.Testing;

public sealed partial class AppDriver
{
    /// <summary>The one control of this role and name that can be seen now. Case counts; the whole name must fit.</summary>
    public Found Find(Role role, string label) => One(FindAll(role).Where(found => found.Label == label), $"a {role} named '{label}'");

    /// <summary>The one control of this role.</summary>
    public Found Find(Role role) => One(FindAll(role), $"a {role}");

    /// <summary>The one thing seen that has this text written on it, or a part of it.</summary>
    public Found FindText(string part) => One(TextsWith(part), $"the text '{part}'");

    /// <summary>The one visible object with this name, or at the end of this path of names.</summary>
    public Found FindObject(string path) => One(Seen.Where(item => $"/{item.Path}".EndsWith($"/{path}", StringComparison.Ordinal)).Select(Wrap), $"an object named '{path}'");

    /// <summary>All controls of a role that can be seen now, in the order of the tree.</summary>
    public List<Found> FindAll(Role role) => [.. Seen.Where(item => item.Get<IControl>()?.Role == role).Select(Wrap)];

    public bool Sees(Role role, string label) => FindAll(role).Exists(found => found.Label == label);
    public bool SeesText(string part) => TextsWith(part).Any();

    IEnumerable<Found> TextsWith(string part) =>
        Seen.Where(item => item.Get<IWritten>()?.PlainText.Contains(part, StringComparison.Ordinal) == true).Select(Wrap);

    Found Wrap(SceneObject item) => new(this, item);

    Found One(IEnumerable<Found> matches, string wanted)
    {
        var all = matches.ToList();
        return all.Count switch
        {
            1 => all[0],
            0 => throw new AppTestException($"There is no {wanted} to be seen. {Describe()}"),
            _ => throw new AppTestException($"There are {all.Count} of {wanted}: {string.Join(", ", all.Select(found => found.Object.Path))}. {Describe()}"),
        };
    }

    List<SceneObject> Seen => Stage.Drawing.FindSeen();

    /// <summary>What is on the screen, in words.</summary>
    public string Describe()
    {
        var text = new StringBuilder("On the screen:");
        foreach (var item in Seen)
        {
            if (item.Get<IControl>() is { } control)
                text.Append($"{Environment.NewLine}  {control.Role} '{control.Label}' = '{control.Value}'{(control.IsInteractable ? "" : " (off)")}  {item.Path}");
            else if (item.Get<IWritten>() is { } written)
                text.Append($"{Environment.NewLine}  text '{written.PlainText}'  {item.Path}");
        }
        return text.ToString();
    }
}
