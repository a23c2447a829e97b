namespace Velkor.Engine;

public sealed partial class ShaderMaterial
{
    readonly HashSet<Graphic> users = [];
    readonly Dictionary<string, Sheet> sheets = [];

    /// <summary>
    /// Lets the shader read what a sheet shows, always as it is now, also while the sheet itself is out of sight. It is read for as long as something
    /// is drawn with this material.
    /// </summary>
    public void SetSheet(string name, Sheet? value)
    {
        if (sheets.Remove(name, out var held) && users.Count > 0) held.Forget(this);
        if (value is not null)
        {
            sheets[name] = value;
            if (users.Count > 0) value.ReadBy(this);
        }
        MarkUsers();
    }

    internal void Join(Graphic user)
    {
        users.Add(user);
        if (users.Count > 1) return;
        foreach (var sheet in sheets.Values) sheet.ReadBy(this);
    }

    internal void Leave(Graphic user)
    {
        if (!users.Remove(user) || users.Count > 0) return;
        foreach (var sheet in sheets.Values) sheet.Forget(this);
    }

    internal void MarkUsers()
    {
        foreach (var user in users) user.MarkMaterial();
    }
}
