using System.Runtime.InteropServices;

namespace Velkor.Engine.Desktop;

/// <summary>The memory that libraries take from the system, in which all pictures lie.</summary>
static unsafe class LibraryMemory
{
    /// <summary>
    /// Gives back what is free, which takes some milliseconds. The C library of Linux keeps most of it otherwise, some 200 MB after minutes of use. No other
    /// system has this call.
    /// </summary>
    public static void GiveBack()
    {
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim)) ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
