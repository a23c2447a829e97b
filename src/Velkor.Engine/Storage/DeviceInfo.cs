using System.Runtime.InteropServices;

namespace Velkor.Engine;

/// <summary>What is known of this machine. Texts are plain ASCII, since they are signed and sent as headers.</summary>
public sealed class DeviceInfo
{
    const string IdKey = "device_id";
    static readonly RunSlot<DeviceInfo> slot = new();

    DeviceInfo()
    {
        var preferences = Preferences.Current;
        if (!preferences.Has(IdKey)) preferences.SetText(IdKey, AppRun.Current.NextId().ToString("N"));
        Id = preferences.GetText(IdKey);
        Model = ToHeaderText(ReadModel() ?? "Desktop");
        SystemName = ToHeaderText(RuntimeInformation.OSDescription);
    }

    public static DeviceInfo Current => slot.Get(static () => new DeviceInfo());

    /// <summary>Made at the first start and kept from then on.</summary>
    public string Id { get; }
    public string Model { get; }
    public string SystemName { get; }



    /// <summary>Free bytes on the disk that holds a folder. Tests put a full disk here.</summary>
    public Func<string, long> FreeSpace { get; set; } = static folder => new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace;

    static string? ReadModel()
    {
        const string NameOnLinux = "/sys/devices/virtual/dmi/id/product_name";
        try
        {
            return File.Exists(NameOnLinux) ? File.ReadAllText(NameOnLinux) : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null; // some systems keep it to themselves
        }
    }

    static string ToHeaderText(string text)
    {
        var plain = string.Concat(text.Where(static letter => letter is >= ' ' and <= '~')).Trim();
        return plain.Length > 0 ? plain : "Unknown";
    }
}
