/*
 * Declares the Xlib functions, constants and memory layouts with which a test can find, resize,
 * focus and photograph a window or send it events. A display from XOpenDisplay goes into the other
 * calls that take one, and XCloseDisplay ends its use. Requests may wait in a buffer until XSync
 * sends them and waits for the server to handle them.
 */
using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>The few calls of the window system that let a test do what a person does to a window.</summary>
static class X11
{
    const string Library = "libX11.so.6";

    public const int KeyPress = 2, KeyRelease = 3, ClientMessage = 33, FocusReturnsToParent = 2, WholePixels = 2;

    /// <summary>An event of any kind; those for keys and for messages share its beginning.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    public struct Event
    {
        /// <summary>
        /// The offsets are those of 64-bit Linux, where a C long takes eight bytes. Message, Format
        /// and Data hold only for messages, KeyCode only for keys: in a key event other values lie
        /// at 40, 48 and 56.
        /// </summary>
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public nint Window;
        [FieldOffset(40)] public nint Message;
        [FieldOffset(48)] public int Format;
        [FieldOffset(56)] public nint Data;
        [FieldOffset(84)] public int KeyCode;
    }

    [StructLayout(LayoutKind.Explicit)]
    public readonly struct Image
    {
        [FieldOffset(0)] public readonly int Width;
        [FieldOffset(4)] public readonly int Height;
        [FieldOffset(16)] public readonly nint Pixels;
        /// <summary>
        /// Rows may be padded, so step from row to row by this and not by Width times the size of a
        /// pixel.
        /// </summary>
        [FieldOffset(44)] public readonly int BytesPerRow;
    }

    [DllImport(Library)] public static extern nint XOpenDisplay(string? name);
    [DllImport(Library)] public static extern int XCloseDisplay(nint display);
    [DllImport(Library)] public static extern nint XDefaultRootWindow(nint display);
    /// <summary>
    /// Returns zero on failure. The list of children belongs to the caller, who frees it with XFree
    /// unless it is null.
    /// </summary>
    [DllImport(Library)] public static extern int XQueryTree(nint display, nint window, out nint root, out nint parent, out nint children, out int count);
    [DllImport(Library)] public static extern int XFetchName(nint display, nint window, out nint name);
    [DllImport(Library)] public static extern int XGetGeometry(nint display, nint window, out nint root, out int x, out int y, out int width, out int height, out int border, out int depth);
    /// <summary>
    /// Returns null on failure, so check the pointer before reading through it.
    /// </summary>
    [DllImport(Library)] public static extern unsafe Image* XGetImage(nint display, nint window, int x, int y, int width, int height, nuint planes, int format);
    [DllImport(Library)] public static extern int XMoveResizeWindow(nint display, nint window, int x, int y, int width, int height);
    [DllImport(Library)] public static extern int XSetInputFocus(nint display, nint window, int returns, nint time);
    [DllImport(Library)] public static extern int XSendEvent(nint display, nint window, bool propagates, nint mask, ref Event sent);
    [DllImport(Library)] public static extern nint XInternAtom(nint display, string name, bool onlyIfKnown);
    [DllImport(Library)] public static extern int XSync(nint display, bool discards);
    [DllImport(Library)] public static extern int XFree(nint data);
}
