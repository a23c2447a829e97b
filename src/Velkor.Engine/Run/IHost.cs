namespace Velkor.Engine;

public enum CursorShape { Arrow, Hand, Text, Wait, ResizeHorizontal, ResizeVertical, Move }

public enum Reachability { NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork }

/// <summary>What the window and the system around it can do for the app.</summary>
public interface IHost
{
    string Clipboard { get; set; }
    CursorShape Cursor { set; }

    /// <summary>Puts a picture into the clipboard, as the bytes of a PNG file. False when the system refuses it.</summary>
    bool CopyPicture(byte[] file);

    /// <summary>Opens a web or mail address with the system's own program. Whoever calls has checked the address.</summary>
    void OpenAddress(Uri address);

    /// <summary>Where the person keeps their pictures; empty when the system names no place.</summary>
    string PicturesFolder { get; }

    /// <summary>Pixels to an inch, as the monitor says.</summary>
    float DotsPerInch { get; }
    int RefreshRate { get; }
    Reachability Reachability { get; }
    bool IsFullScreen { get; set; }

    /// <summary>Shows a short notice of the desktop's own, outside the window. False where there is no service for that.</summary>
    /// <param name="pressed">Called on the scene thread.</param>
    Task<bool> Notify(string title, string text, Action pressed);

    /// <summary>Brings the window before the others: the person has asked for something in it from elsewhere.</summary>
    void ComeForward();
}

/// <summary>Stands in where there is no window.</summary>
public sealed class NoHost : IHost
{
    public string Clipboard { get; set; } = "";
    public CursorShape Cursor { get; set; }
    public byte[]? CopiedPicture { get; private set; }

    public bool CopyPicture(byte[] file)
    {
        CopiedPicture = file;
        return true;
    }

    public List<Uri> Opened { get; } = [];
    public void OpenAddress(Uri address) => Opened.Add(address);
    public string PicturesFolder => "";
    public float DotsPerInch { get; set; } = 96;
    public int RefreshRate { get; set; } = 60;
    public Reachability Reachability { get; set; } = Reachability.ReachableViaLocalAreaNetwork;
    public bool IsFullScreen { get; set; }

    /// <summary>Stands in for a desktop that shows notices, once it is set: their titles, and what a press does.</summary>
    public Dictionary<string, Action>? Notices { get; set; }

    public Task<bool> Notify(string title, string text, Action pressed)
    {
        Notices?[title] = pressed;
        return Task.FromResult(Notices is not null);
    }

    public void ComeForward() { }
}
