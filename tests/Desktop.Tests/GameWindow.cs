using System.Runtime.InteropServices;
using SkiaSharp;
using static Kestrel.Tidewood.Desktop.Tests.X11;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>The window of a game that runs as a program of its own, seen and used from outside.</summary>
sealed class GameWindow : IDisposable
{
    public const int Escape = 9;

    readonly nint display = XOpenDisplay(null) is not 0 and var opened
        ? opened
        : throw new InvalidOperationException("There is no screen. Use ./test, which brings one.");

    nint window;

    /// <summary>False until there is a window of this title.</summary>
    public bool Find(string title)
    {
        XQueryTree(display, XDefaultRootWindow(display), out _, out _, out var children, out var count);
        for (var i = 0; i < count && window == 0; i++)
        {
            var child = Marshal.ReadIntPtr(children, i * nint.Size);
            if (XFetchName(display, child, out var name) != 0 && Marshal.PtrToStringUTF8(name) == title) window = child;
        }
        return window != 0;
    }

    /// <summary>Moves it into the corner of the screen, where there is room.</summary>
    public void Resize(int width, int height)
    {
        XMoveResizeWindow(display, window, 0, 0, width, height);
        XSync(display, false);
    }

    public void Press(int key)
    {
        Send(new() { Type = KeyPress, KeyCode = key });
        Send(new() { Type = KeyRelease, KeyCode = key });
    }

    /// <summary>As the cross in its corner does.</summary>
    public void Close() => Send(new()
    {
        Type = ClientMessage, Format = 32,
        Message = XInternAtom(display, "WM_PROTOCOLS", false), Data = XInternAtom(display, "WM_DELETE_WINDOW", false),
    });

    public unsafe SKBitmap TakePicture()
    {
        XGetGeometry(display, window, out _, out _, out _, out var width, out var height, out _, out _);
        var image = XGetImage(display, window, 0, 0, width, height, nuint.MaxValue, WholePixels);
        using var seen = new SKBitmap();
        seen.InstallPixels(new(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque), image->Pixels, image->BytesPerRow);
        var picture = seen.Copy();
        XFree(image->Pixels);
        XFree((nint)image);
        return picture;
    }

    public void Dispose() => XCloseDisplay(display);

    void Send(Event sent)
    {
        XSetInputFocus(display, window, FocusReturnsToParent, 0);
        sent.Window = window;
        XSendEvent(display, window, false, 0, ref sent);
        XSync(display, false);
    }
}
