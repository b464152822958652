using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>The memory that drivers and libraries take from the system.</summary>
static class NativeHeap
{
    /// <summary>Gives back what they have freed: on Linux their allocator would keep it, and take more for the next map.</summary>
    internal static unsafe void Trim()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out nint library) && NativeLibrary.TryGetExport(library, "malloc_trim", out nint trim))
            _ = ((delegate* unmanaged[Cdecl]<nuint, int>)trim)(0);
    }
}
