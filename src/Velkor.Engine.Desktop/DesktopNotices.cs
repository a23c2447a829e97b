using System.Security;
using Tmds.DBus.Protocol;

namespace Velkor.Engine.Desktop;

/// <summary>
/// Short notices of the desktop, as Linux has them. Other systems show notices only for apps that were installed there, so there is no service for
/// them here.
/// </summary>
sealed class DesktopNotices(AppRun run) : IDisposable
{
    const string Service = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications", Press = "default";

    readonly Dictionary<uint, Action> pressed = [];
    DBusConnection? connection;
    bool isThere = OperatingSystem.IsLinux() && DBusAddress.Session is { Length: > 0 };

    /// <summary>Called on the scene thread. False where nobody shows notices.</summary>
    public async Task<bool> Show(string title, string text, Action whenPressed)
    {
        if (!isThere) return false;
        try
        {
            connection ??= await Connect();
            pressed[await connection.CallMethodAsync(Write(connection, title, text), static (message, _) => message.GetBodyReader().ReadUInt32(), null)] = whenPressed;
            return true;
        }
        catch (Exception exception) when (exception is DBusExceptionBase or IOException)
        {
            isThere = false;
            run.Log.Info($"The desktop shows no notices: {exception.Message}");
            return false;
        }
    }

    async Task<DBusConnection> Connect()
    {
        var made = new DBusConnection(DBusAddress.Session!);
        await made.ConnectAsync();
        await made.WatchSignalAsync(Service, Place, Service, "ActionInvoked", static (message, _) => message.GetBodyReader().ReadUInt32(), OnPressed, run.Thread, ObserverFlags.None, null);
        return made;
    }

    void OnPressed(Notification<uint> notice)
    {
        if (!notice.IsCompletion && pressed.Remove(notice.Value, out var tell)) tell();
    }

    static MessageBuffer Write(DBusConnection connection, string title, string text)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "Notify", "susssasa{sv}i");
        writer.WriteString("");
        writer.WriteUInt32(0);
        writer.WriteString("");
        writer.WriteString(title);
        // what stands here may hold marks; desktops know no other names of signs than those of XML
        writer.WriteString(SecurityElement.Escape(text));
        writer.WriteArray(new[] { Press, title });
        writer.WriteDictionary(new Dictionary<string, VariantValue>());
        writer.WriteInt32(-1);
        return writer.CreateMessage();
    }

    public void Dispose() => connection?.Dispose();
}
