using System.Text;

namespace Velkor.Engine.Tests;

public sealed class PreferencesTests : EngineTest
{
    string FilePath => Path.Combine(Folder, "preferences.json");

    /// <summary>What the next start of the app would find.</summary>
    T Later<T>(Func<Preferences, T> read)
    {
        using var next = new AppRun(new RunOptions { DataFolder = Folder, Clock = Clock, LogSink = Lines.Add });
        using var entered = next.Enter();
        return read(Preferences.Current);
    }

    [Fact]
    public void Values_of_each_kind_are_found_again_after_saving()
    {
        var preferences = Preferences.Current;
        preferences.SetInt("views", int.MinValue);
        preferences.SetFloat("scale", 0.1f);
        preferences.SetFloat("endless", float.PositiveInfinity);
        preferences.SetText("name", "Zoë \"7\"\n卡");
        preferences.SetInt("kind", 3);
        preferences.SetText("kind", "now a text");
        Assert.True(Await(preferences.Save()));
        Assert.Equal((int.MinValue, 0.1f, float.PositiveInfinity, "Zoë \"7\"\n卡", 8, "now a text"), Later(p =>
            (p.GetInt("views"), p.GetFloat("scale"), p.GetFloat("endless"), p.GetText("name"), p.GetInt("kind", 8), p.GetText("kind"))));
        preferences.Delete("views");
        Assert.False(preferences.Has("views"));
    }

    [Fact]
    public void What_was_changed_last_is_saved_when_the_run_ends()
    {
        Preferences.Current.SetInt("last", 1);
        Stage.Notices.Quitting += () => Preferences.Current.SetInt("goodbye", 2);
        Run.Dispose();
        Assert.Equal((1, 2), Later(p => (p.GetInt("last"), p.GetInt("goodbye"))));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("{\"Ints\":{\"age\":2},\"Floats\":{},\"Te")]
    [InlineData("{\"Ints\":{\"age\":\"two\"},\"Floats\":{},\"Texts\":{}}")]
    [InlineData("\0\0\0\0\0\0\0\0")]
    public void A_damaged_file_gives_way_to_the_last_good_one_and_never_replaces_it(string content)
    {
        Save("age", 1);
        Save("age", 2);
        File.WriteAllText(FilePath, content);
        Assert.Equal(1, Later(p => p.GetInt("age")));
        Assert.Contains(Lines, line => line.Severity == LogSeverity.Error && line.Text.Contains("damaged"));
        // the next write must keep a good copy behind it again
        Later(p =>
        {
            p.SetInt("age", 3);
            return Await(p.Save());
        });
        File.WriteAllText(FilePath, content);
        Assert.Equal(1, Later(p => p.GetInt("age")));
    }

    [Theory]
    [InlineData("half a new file", 2)]
    [InlineData("before the new file takes its place", 3)]
    [InlineData("before the new file takes its place, then half of the next", 3)]
    public void A_process_that_ends_in_the_midst_of_a_write_loses_nothing_saved(string moment, int expected)
    {
        Save("age", 1);
        Save("age", 2);
        var whole = File.ReadAllText(FilePath).Replace("2", "3");
        if (moment.StartsWith("before"))
        {
            File.Move(FilePath, FilePath + ".old", overwrite: true);
            File.WriteAllText(FilePath + ".new", whole);
            if (moment.EndsWith("next")) Assert.Equal(expected, Later(p => p.GetInt("age")));
        }
        if (!moment.EndsWith("place")) File.WriteAllText(FilePath + ".new", whole[..^9]);
        Assert.Equal(expected, Later(p => p.GetInt("age")));
        Assert.DoesNotContain(Lines, line => line.Severity >= LogSeverity.Error);
    }

    [Fact]
    public void A_disk_that_refuses_is_no_success()
    {
        File.WriteAllText(Folder, "a file where the folder should be");
        Preferences.Current.SetInt("age", 1);
        Assert.False(Await(Preferences.Current.Save()));
        File.Delete(Folder);
        Assert.True(Await(Preferences.Current.Save()));
        Assert.Equal(1, Later(p => p.GetInt("age")));
    }

    [Fact]
    public void A_file_that_somebody_holds_for_a_moment_is_not_damaged()
    {
        Save("age", 1);
        Save("age", 2);
        var held = new FileStream(FilePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using var letGo = new Timer(_ => held.Dispose(), null, 250, Timeout.Infinite);
        Assert.Equal(2, Later(p => p.GetInt("age")));
        Assert.Empty(Lines);
    }

    void Save(string key, int value)
    {
        Preferences.Current.SetInt(key, value);
        Assert.True(Await(Preferences.Current.Save()));
    }

    [Fact]
    public void Credentials_are_read_by_nobody_else()
    {
        var store = ProtectedStore.Current;
        store.SetText("token", "first-secret");
        Assert.True(Await(store.Save()));
        store.SetText("token", "second-secret");
        Assert.True(Await(store.Save()));
        foreach (var file in Directory.GetFiles(Folder))
        {
            Assert.DoesNotContain("secret", Encoding.Latin1.GetString(File.ReadAllBytes(file)));
            if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
        Assert.Equal("second-secret", Later(_ => ProtectedStore.Current.GetText("token")));

        var path = Path.Combine(Folder, "credentials");
        var bytes = File.ReadAllBytes(path);
        bytes[^1] ^= 1;
        File.WriteAllBytes(path, bytes);
        Assert.Equal("first-secret", Later(_ => ProtectedStore.Current.GetText("token")));
        File.WriteAllText(Path.Combine(Folder, "credentials.key"), "damaged");
        Assert.Equal("first-secret", Later(_ => ProtectedStore.Current.GetText("token")));
        foreach (var file in Directory.GetFiles(Folder, "credentials.key*")) File.Delete(file);
        Assert.False(Later(_ => ProtectedStore.Current.Has("token")));
        Assert.DoesNotContain(Lines, line => line.ToString().Contains("secret"));
    }
}
