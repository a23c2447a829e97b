using BenchmarkDotNet.Attributes;
using SkiaSharp;
using Velkor.Backend;
using Velkor.Backend.Pictures;
using Velkor.Caching;
using Velkor.Engine;
using Velkor.Textures;

namespace Velkor.Benchmarks;

/// <summary>A thousand pictures of a card's size, from their server, from the disk and from memory, as fast as they can be taken.</summary>
[MemoryDiagnoser]
public class PictureRoad
{
    const int Count = 1000;
    static readonly PictureSize room = new(184, 256);

    readonly string folder = Directory.CreateTempSubdirectory("velkor-pictures-").FullName;
    AppRun run = null!;
    IDisposable entered = null!;
    LocalBackend backend = null!;
    int round;

    [GlobalSetup]
    public void SetUp()
    {
        backend = LocalBackend.StartAsync(new BackendOptions { DataFolder = Path.Combine(folder, "backend"), Clock = TimeProvider.System, Pictures = _ => new OnePicture() }, default).Result;
        run = new AppRun(new RunOptions { DataFolder = folder, Clock = TimeProvider.System, Seed = 1 });
        entered = run.Enter();
        IniSettings.LoadData("Pellan");
        WebClient.Current.StandIn = new StandInServer(backend.Address, backend.CertificateFingerprint, _ => true);
        Wait(DiskCacheManager.Create().StartupAsync());
        ForgetMemory();
        Wait(TextureManager.Create().StartupAsync());
        FetchAll();
    }

    [Benchmark]
    public void FromServer()
    {
        round++;
        ForgetMemory();
        FetchAll();
    }

    [Benchmark]
    public void FromDisk()
    {
        ForgetMemory();
        FetchAll();
    }

    [Benchmark]
    public void FromMemory() => FetchAll();

    void ForgetMemory() => Wait(MemoryCacheManager.Create().StartupAsync());

    void FetchAll()
    {
        var fetches = Enumerable.Range(0, Count).Select(async i =>
        {
            var url = $"https://pellan.velkor.example/images/players/{round}-{i}.jpg";
            var (picture, error, _) = await TextureManager.Existing.FetchTextureAsync(url, size: room);
            if (picture is null) throw new InvalidOperationException(error);
            TextureManager.Existing.FreeTexture(url, picture);
        }).ToList();
        Wait(Task.WhenAll(fetches));
    }

    void Wait(Task task)
    {
        while (!task.IsCompleted) run.Stage.Step();
        task.GetAwaiter().GetResult();
    }

    [GlobalCleanup]
    public void CleanUp()
    {
        run.Dispose();
        entered.Dispose();
        backend.DisposeAsync().AsTask().Wait();
        Directory.Delete(folder, recursive: true);
    }

    sealed class OnePicture : IPictureSource
    {
        readonly PictureFile file = Draw();

        static PictureFile Draw()
        {
            using var bitmap = new SKBitmap(368, 512);
            using var canvas = new SKCanvas(bitmap);
            for (var i = 0; i < 60; i++)
            {
                using var paint = new SKPaint { Color = SKColor.FromHsv(i * 6, 80, 90) };
                canvas.DrawCircle(i * 97 % 368, i * 61 % 512, 60, paint);
            }
            return new PictureFile(bitmap.Encode(SKEncodedImageFormat.Jpeg, 85).ToArray(), "image/jpeg", "\"one\"");
        }

        public bool TryGet(string path, out PictureFile found)
        {
            found = file;
            return true;
        }
    }
}
