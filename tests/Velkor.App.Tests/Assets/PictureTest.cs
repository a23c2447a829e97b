using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;
using Velkor.Backend;
using Velkor.Backend.Pictures;
using Velkor.Caching;
using Velkor.Engine;
using Velkor.Textures;

namespace Velkor.App.Tests;

/// <summary>The picture managers of a run, and a content host whose shelf the test fills.</summary>
public abstract class PictureTest : AppRunTest
{
    protected const string Host = "https://pellan.velkor.example/images/";

    protected readonly Shelf Pictures = new();
    readonly string backendFolder = Directory.CreateTempSubdirectory("velkor-backend-").FullName;
    readonly LocalBackend backend;

    protected string CacheFolder => Path.Combine(Run.DataFolder, "Cache/ImageCache");
    protected static TextureManager Textures => TextureManager.Existing;

    protected PictureTest()
    {
        var options = new BackendOptions { DataFolder = backendFolder, Clock = TimeProvider.System, Pictures = _ => Pictures };
        backend = Await(LocalBackend.StartAsync(options, default));
        WebClient.Current.StandIn = new StandInServer(backend.Address, backend.CertificateFingerprint, host => host.EndsWith("velkor.example", StringComparison.Ordinal));
        // whatever room this machine has
        DeviceInfo.Current.FreeSpace = _ => 1L << 40;
        Start();
    }

    /// <summary>Starts the managers as the app does; again, to see what a later run finds on the disk.</summary>
    protected void Start()
    {
        Assert.True(Await(MemoryCacheManager.Create().StartupAsync()));
        Assert.True(Await(DiskCacheManager.Create().StartupAsync()));
        Assert.True(Await(TextureManager.Create().StartupAsync()));
    }

    protected TextureResult Fetch(string name, PictureSize size = default, bool checkHash = false) =>
        Await(Textures.FetchTextureAsync(Host + name, checkHash: checkHash, size: size));

    protected static byte[] Draw(int width, int height, SKColor color, SKEncodedImageFormat format = SKEncodedImageFormat.Png)
    {
        using var bitmap = new SKBitmap(width, height);
        bitmap.Erase(color);
        return bitmap.Encode(format, 90).ToArray();
    }

    protected T Await<T>(Task<T> task)
    {
        Await(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    protected void Await(Task task)
    {
        Await(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    protected void Await(Func<bool> condition)
    {
        var patience = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(patience.Elapsed.TotalSeconds < 100, "What was waited for did not come.");
            Thread.Sleep(1);
            Step();
        }
    }

    public override void Dispose()
    {
        Pictures.Release();
        // first the run, so that the thread is an ordinary one again and may wait
        base.Dispose();
        backend.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(20));
        Directory.Delete(backendFolder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected sealed class Shelf : IPictureSource
    {
        readonly ManualResetEventSlim open = new(true);

        /// <summary>What lies under a name behind <see cref="Host"/>.</summary>
        public ConcurrentDictionary<string, byte[]> Files { get; } = new();

        /// <summary>The names that were asked for, in order.</summary>
        public ConcurrentQueue<string> Asked { get; } = new();

        /// <summary>Lets requests wait, each of them on a thread.</summary>
        public void Hold()
        {
            ThreadPool.SetMinThreads(64, 64);
            open.Reset();
        }

        public void Release() => open.Set();

        public bool TryGet(string path, out PictureFile file)
        {
            var name = path["images/".Length..];
            Asked.Enqueue(name);
            open.Wait(TimeSpan.FromSeconds(20));
            var isThere = Files.TryGetValue(name, out var bytes);
            file = isThere ? new PictureFile(bytes, "image/png", $"\"{Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(bytes!))}\"") : default;
            return isThere;
        }
    }
}
