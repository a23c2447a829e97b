using Velkor.Caching;
using Velkor.Textures;

namespace Velkor;

/// <summary>Pictures and how they are kept.</summary>
public sealed class AssetsFeature : Feature
{
    public override void Announce(FeatureBook book)
    {
        book.System<ContentPacksDownloadManager>(StartupStep.ContentDownload, 1, loadingProgress: 5);
        book.System<ContentPacksManager>(StartupStep.Content, 1, loadingProgress: 5, waitsFor: StartupStep.ContentDownload);
        book.System<MemoryManager>(StartupStep.Shell, 1);
        book.System<MemoryCacheManager>(StartupStep.Shell, 2);
        book.System<DiskCacheManager>(StartupStep.Shell, 3);
        book.System<TextureManager>(StartupStep.Shell, 11);
    }
}
