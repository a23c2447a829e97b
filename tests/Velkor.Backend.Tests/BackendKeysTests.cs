namespace Velkor.Backend.Tests;

public sealed class BackendKeysTests : IDisposable
{
    readonly string folder = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void The_certificate_is_made_where_there_is_no_folder_yet_and_made_again_when_it_is_damaged()
    {
        var log = new List<string>();
        var first = BackendKeys.ReadFingerprint(folder, log.Add);
        Assert.Equal(first, BackendKeys.ReadFingerprint(folder, log.Add));
        Assert.Empty(log);
        File.WriteAllText(Assert.Single(Directory.GetFiles(folder)), "damaged");
        var second = BackendKeys.ReadFingerprint(folder, log.Add);
        Assert.NotEqual(first, second);
        Assert.Equal(second, BackendKeys.ReadFingerprint(folder, log.Add));
        Assert.Single(log);
    }

    [Theory]
    [InlineData("00000000-0000-0000-0000-000000000000")]
    [InlineData("\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0")]
    public void A_signing_key_that_anybody_can_guess_is_made_again(string key)
    {
        var log = new List<string>();
        BackendKeys.ReadSigningKey(folder, log.Add);
        File.WriteAllText(Assert.Single(Directory.GetFiles(folder)), key);
        var made = BackendKeys.ReadSigningKey(folder, log.Add);
        Assert.NotEqual(key, made);
        Assert.Equal(made, BackendKeys.ReadSigningKey(folder, log.Add));
        Assert.Single(log);
    }

    [Fact]
    public void What_lies_beside_the_keys_is_nobody_elses_business_either()
    {
        BackendKeys.ReadSigningKey(Path.Combine(folder, "server"));
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(folder));
    }
}
