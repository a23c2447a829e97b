namespace Velkor.Backend.Tests;

public sealed class BackendKeysTests : IDisposable
{
    private readonly string folder = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());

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
}
