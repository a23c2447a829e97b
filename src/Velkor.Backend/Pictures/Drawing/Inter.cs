using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using SkiaSharp;

namespace Velkor.Backend.Pictures.Drawing;

/// <summary>
/// The typeface of all pictures. It is carried by an assembly that keeps its files in one resource: an index
/// (length, version, count, then path, offset and size of each file), followed by the files.
/// </summary>
internal static class Inter
{
    private static readonly Lazy<Dictionary<string, SKTypeface>> typefaces = new(Load);

    public static SKTypeface Bold => typefaces.Value["Bold"];
    public static SKTypeface SemiBold => typefaces.Value["SemiBold"];
    public static SKTypeface Medium => typefaces.Value["Medium"];
    public static SKTypeface Light => typefaces.Value["Light"];

    private static Dictionary<string, SKTypeface> Load()
    {
        using Stream carrier = typeof(Inter).Assembly.GetManifestResourceStream("Inter")!;
        using var assembly = new PEReader(carrier);
        MetadataReader metadata = assembly.GetMetadataReader();
        ManifestResource resource = metadata.ManifestResources.Select(metadata.GetManifestResource)
            .Single(candidate => metadata.GetString(candidate.Name) == "!AvaloniaResources");
        CorHeader header = assembly.PEHeaders.CorHeader!;
        BlobReader reader = assembly.GetSectionData(header.ResourcesDirectory.RelativeVirtualAddress)
            .GetReader((int)resource.Offset, header.ResourcesDirectory.Size - (int)resource.Offset);

        int length = reader.ReadInt32();
        using var files = new BinaryReader(new MemoryStream(reader.ReadBytes(length)));
        int indexLength = files.ReadInt32();
        _ = files.ReadInt32();
        var entries = new (string Path, int Offset, int Size)[files.ReadInt32()];
        for (int i = 0; i < entries.Length; i++)
            entries[i] = (files.ReadString(), files.ReadInt32(), files.ReadInt32());

        var loaded = new Dictionary<string, SKTypeface>();
        foreach ((string path, int offset, int size) in entries.Where(entry => entry.Path.EndsWith(".ttf", StringComparison.Ordinal)))
        {
            files.BaseStream.Position = sizeof(int) + indexLength + offset;
            using SKData data = SKData.CreateCopy(files.ReadBytes(size));
            loaded[Path.GetFileNameWithoutExtension(path)["Inter-".Length..]] = SKTypeface.FromData(data);
        }
        return loaded;
    }
}
