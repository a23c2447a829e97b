using Velkor.Backend.Worlds;

namespace Velkor.Backend.Pictures;

/// <summary>The pictures of all editions. Their names never repeat, so that the first world that knows a name has the right picture.</summary>
public sealed class PictureLibrary(string cacheFolder, Action<string>? log = null) : IPictureSource
{
    readonly Lazy<PictureStore>[] stores = [.. WorldCatalogue.Editions.Select(edition => new Lazy<PictureStore>(() => new PictureStore(WorldCatalogue.Of(edition), cacheFolder, log)))];

    public bool TryGet(string path, out PictureFile file)
    {
        foreach (Lazy<PictureStore> store in stores)
        {
            if (store.Value.TryGet(path, out file))
                return true;
        }
        file = default;
        return false;
    }
}
