namespace Velkor.Engine.Desktop;

/// <summary>
/// Where there is no graphics card, OpenGL is often there all the same: it compiles a program for the processor first, which holds up the first
/// picture, and is then no quicker than drawing without it.
/// </summary>
static class GraphicsCard
{
    static readonly string[] doors = ["/dev/dri", "/dev/nvidiactl", "/dev/dxg"];

    public static bool MayBeHere => !OperatingSystem.IsLinux() || doors.Any(Path.Exists);
}
