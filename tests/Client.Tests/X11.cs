using System.Runtime.InteropServices;

namespace LastCamp.Client.Tests;

/// <summary>The few calls of the window system with which a test sits in a player's chair.</summary>
static unsafe partial class X11
{
    const string Core = "libX11.so.6", Test = "libXtst.so.6";

    /// <summary>An event as the window system lays it out on 64-bit machines.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    public struct ClientMessage
    {
        public const int Kind = 33;

        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public nint Window;
        [FieldOffset(40)] public nint Subject;
        [FieldOffset(48)] public int Bits;
        [FieldOffset(56)] public nint Value;
    }

    [LibraryImport(Core, StringMarshalling = StringMarshalling.Utf8)] public static partial nint XOpenDisplay(string name);
    [LibraryImport(Core)] public static partial int XCloseDisplay(nint display);
    [LibraryImport(Core)] public static partial int XSync(nint display, int discard);
    [LibraryImport(Core)] public static partial nint XDefaultRootWindow(nint display);
    [LibraryImport(Core, StringMarshalling = StringMarshalling.Utf8)] public static partial nint XInternAtom(nint display, string name, int onlyKnown);
    [LibraryImport(Core, StringMarshalling = StringMarshalling.Utf8)] public static partial nint XStringToKeysym(string name);
    [LibraryImport(Core)] public static partial byte XKeysymToKeycode(nint display, nint symbol);
    [LibraryImport(Core)] public static partial int XQueryPointer(nint display, nint window, out nint root, out nint child, out int rootX, out int rootY, out int x, out int y, out uint buttons);
    [LibraryImport(Core)] public static partial int XSetInputFocus(nint display, nint window, int revertTo, nint time);
    [LibraryImport(Core)] public static partial int XSendEvent(nint display, nint window, int propagate, nint mask, ClientMessage* message);
    [LibraryImport(Core)] public static partial int XGrabPointer(nint display, nint window, int ownerEvents, uint mask, int pointerMode, int keyboardMode, nint confine, nint cursor, nint time);
    [LibraryImport(Core)] public static partial int XUngrabPointer(nint display, nint time);
    [LibraryImport(Core)] public static partial nint XGetImage(nint display, nint window, int x, int y, int width, int height, nint planes, int format);
    [LibraryImport(Core)] public static partial nint XGetPixel(nint image, int x, int y);
    [LibraryImport(Core)] public static partial int XDestroyImage(nint image);
    [LibraryImport(Test)] public static partial int XTestFakeKeyEvent(nint display, uint key, int down, nint delay);
    [LibraryImport(Test)] public static partial int XTestFakeButtonEvent(nint display, uint button, int down, nint delay);
    [LibraryImport(Test)] public static partial int XTestFakeMotionEvent(nint display, int screen, int x, int y, nint delay);
    [LibraryImport(Test)] public static partial int XTestFakeRelativeMotionEvent(nint display, int x, int y, nint delay);
}
