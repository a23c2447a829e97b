namespace Velkor;

/// <summary>What the server offers: a pack of some length, whose tag changes with what is in it.</summary>
sealed record ContentOffer(string Address, string Tag, long Length);

/// <summary>
/// The pack on this machine: whole, or as much of it as has come. Its name holds the offer's tag, so that the beginning of one pack is never
/// continued with another.
/// </summary>
sealed class ContentPackFile
{
    const string Unfinished = ".part", Whole = ".zip";

    readonly string folder = Path.Combine(AppRun.Current.DataFolder, "Content");

    string PathOf(ContentOffer offer) => Path.Combine(folder, string.Concat(offer.Tag.Where(char.IsAsciiLetterOrDigit)));

    /// <summary>The whole pack that was brought last.</summary>
    public string? Kept => Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*" + Whole).FirstOrDefault() : null;

    public bool Has(ContentOffer offer) => File.Exists(PathOf(offer) + Whole);

    /// <summary>How much has come before.</summary>
    public long LengthOf(ContentOffer offer) => new FileInfo(PathOf(offer) + Unfinished) is { Exists: true } file ? file.Length : 0;

    public void Append(ContentOffer offer, byte[] bytes)
    {
        Directory.CreateDirectory(folder);
        using var file = new FileStream(PathOf(offer) + Unfinished, FileMode.Append);
        file.Write(bytes);
    }

    /// <summary>All of it is there: it takes the place of the one before.</summary>
    public void Finish(ContentOffer offer)
    {
        var path = PathOf(offer);
        File.Move(path + Unfinished, path + Whole, overwrite: true);
        foreach (var other in Directory.EnumerateFiles(folder).Where(other => other != path + Whole)) File.Delete(other);
    }
}
