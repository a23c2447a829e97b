using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using SkiaSharp;

namespace Velkor.Engine.Text;

/// <summary>
/// Reads the typeface Inter out of the library that carries it, which is embedded whole as the resource "Inter".
/// That library keeps its files in one resource: an index (path, offset, size for each file), then the files' bytes.
/// </summary>
static class InterFontFile
{
    public static SKTypeface[] ReadTypefaces()
    {
        using var library = typeof(InterFontFile).Assembly.GetManifestResourceStream("Inter")
            ?? throw new InvalidOperationException("The typeface Inter is missing from the engine's assembly.");
        using var image = new PEReader(library);
        byte[] files = ReadFirstResource(image);

        using var index = new BinaryReader(new MemoryStream(files));
        int firstFile = sizeof(int) + index.ReadInt32();
        index.ReadInt32(); // the format's version
        int count = index.ReadInt32();
        var typefaces = new List<SKTypeface>(count);
        for (int file = 0; file < count; file++)
        {
            string path = index.ReadString();
            int offset = index.ReadInt32();
            int size = index.ReadInt32();
            if (!path.EndsWith(".ttf", StringComparison.OrdinalIgnoreCase)) continue;
            using var data = SKData.CreateCopy(files.AsSpan(firstFile + offset, size));
            typefaces.Add(SKTypeface.FromData(data));
        }

        return [.. typefaces];
    }

    static byte[] ReadFirstResource(PEReader image)
    {
        var metadata = image.GetMetadataReader();
        foreach (var handle in metadata.ManifestResources)
        {
            var resource = metadata.GetManifestResource(handle);
            int resources = image.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress;
            var reader = image.GetSectionData(resources).GetReader((int)resource.Offset, sizeof(int));
            int length = reader.ReadInt32();
            return image.GetSectionData(resources).GetReader((int)resource.Offset + sizeof(int), length).ReadBytes(length);
        }

        throw new InvalidOperationException("The library that carries the typeface Inter has no resource.");
    }
}
