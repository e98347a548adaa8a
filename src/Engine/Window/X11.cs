/*
 * Shares Xlib calls for connections, atoms and selections: a caller opens a connection, makes a
 * hidden window on it and names that as the requestor of a selection.
 */
using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>What several classes need of Xlib. Each declares the rest by itself.</summary>
static unsafe class X11
{
    public const string Xlib = "libX11.so.6";
    public const int KeyPress = 2, KeyRelease = 3, SelectionNotify = 31;

    /// <summary>
    /// The server creates a name it doesn't know yet, so the atom can be used even if no program
    /// has asked for it before.
    /// </summary>
    public static nint Atom(nint display, string name) => XInternAtom(display, name, onlyIfExists: false);

    /// <summary>Other programs can send their answers there.</summary>
    public static nint CreateHiddenWindow(nint display) =>
        XCreateSimpleWindow(display, XDefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);

    /// <summary>
    /// Null takes the screen from DISPLAY; 0 means no connection.
    /// </summary>
    [DllImport(Xlib)]
    public static extern nint XOpenDisplay(string? name);

    [DllImport(Xlib)]
    public static extern int XCloseDisplay(nint display);

    [DllImport(Xlib)]
    public static extern nint XDefaultRootWindow(nint display);

    /// <summary>
    /// Only sends the request: the answer comes later, as a SelectionNotify event.
    /// </summary>
    [DllImport(Xlib)]
    public static extern int XConvertSelection(
        nint display, nint selection, nint target, nint property, nint requestor, nint time);

    [DllImport(Xlib)]
    public static extern int XFree(void* data);

    [DllImport(Xlib)]
    static extern nint XCreateSimpleWindow(
        nint display, nint parent, int x, int y, uint width, uint height, uint border, nint borderColor, nint color);

    [DllImport(Xlib)]
    static extern nint XInternAtom(nint display, string name, bool onlyIfExists);
}
