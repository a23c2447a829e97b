/*
 * Finds a finished picture by its path, with its content type and ETag.
 */
namespace Velkor.Backend.Pictures;

public interface IPictureSource
{
    bool TryGet(string path, out PictureFile file);
}

public readonly record struct PictureFile(ReadOnlyMemory<byte> Bytes, string ContentType, string ETag);
