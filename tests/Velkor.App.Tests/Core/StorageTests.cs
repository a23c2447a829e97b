using Velkor.Engine;

namespace Velkor.App.Tests;

public sealed class StorageTests : AppRunTest
{
    sealed record Draft(string Title, List<int> Cards);

    [Fact]
    public void An_object_comes_back_from_its_file_with_its_time()
    {
        var shadow = new StorageShadow<Draft>("drafts/trade.json", 2);
        Assert.Null(shadow.Get(out var time));
        Assert.Equal(0, time);
        shadow.Put(new Draft("Für dich", [3, 5]));
        Assert.Equal([3, 5], shadow.Get(out time)!.Cards);
        Assert.Equal(SystemUtils.s_UnixTimeStamp, time);
        shadow.Put(new Draft("Später", []), 7);
        Assert.Equal("Später", new StorageShadow<Draft>("drafts/trade.json", 2).Get(out time)!.Title);
        Assert.Equal(7, time);

        Assert.Null(new StorageShadow<Draft>("drafts/trade.json", 3).Get(out time));
        Assert.Equal(0, time);
        Assert.True(File.Exists(shadow.FilePath));
        Assert.True(shadow.Delete());
        Assert.Null(shadow.Get(out _));
        Assert.DoesNotContain(Lines, line => line.Severity > LogSeverity.Info);
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[1, 2")]
    [InlineData("""{"timestamp":7,"version":1,"obj":{"title":"a","cards":"many"}}""")]
    public void A_damaged_file_counts_as_absent_and_is_told_of(string content)
    {
        var shadow = new StorageShadow<Draft>("draft.json", 1);
        File.WriteAllText(shadow.FilePath, content);
        Assert.Null(shadow.Get(out var time));
        Assert.Equal(0, time);
        Assert.Contains(Lines, line => line.Text.Contains("Failed reading shadow from " + shadow.FilePath));
    }

    [Fact]
    public void What_cannot_be_written_leaves_no_older_content_behind()
    {
        var shadow = new StorageShadow<object>("any.json", 1);
        shadow.Put("old");
        shadow.Put(new { Wrong = (Func<int>)(() => 1) });
        Assert.Null(shadow.Get(out _));
        Assert.Contains(Lines, line => line.Text.Contains("Failed writing " + shadow.FilePath));
    }

    [Fact]
    public void A_password_lies_encrypted_among_the_preferences()
    {
        Preferences.Current.SetText("pin", "früher");
        var record = new PlayerPrefRecordPassword("pin");
        Assert.Equal("früher", record.p_Value);
        var stored = Preferences.Current.GetText("pin");
        Assert.DoesNotContain("früher", stored);
        Assert.Equal("früher", new PlayerPrefRecordPassword("pin").p_Value);

        record.p_Value = "secret";
        Assert.Equal("secret", StringEncrypt.Decrypt(Preferences.Current.GetText("pin")));
        Assert.StartsWith("Wrong Input. ", StringEncrypt.Decrypt("no such text"));
        Assert.DoesNotContain(Lines, line => line.Text.Contains("secret"));
    }

    [Fact]
    public void Numbers_are_remembered_by_id()
    {
        PlayerPrefUtils.AddIdToPlayerPrefs("a", 3, "seen");
        Assert.Equal(3, Preferences.Current.GetInt("seen_a"));
        Assert.Equal(0, PlayerPrefUtils.GetValueForPlayerPref("a"));
        PlayerPrefUtils.RemoveIdFromPlayerPrefs("a", "seen");
        Assert.Equal(0, PlayerPrefUtils.GetValueForPlayerPref("a", "seen"));
    }
}
