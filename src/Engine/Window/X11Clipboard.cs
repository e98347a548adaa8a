using System.Runtime.InteropServices;
using System.Text;
using Kestrel.Tidewood.Engine.Platform;
using Raylib_cs;
using static Kestrel.Tidewood.Engine.Window.X11;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>
/// On X11, the text stays with the program in which it was copied, and that may be busy. Raylib would hold up the game
/// until it answers, so this asks on a connection of its own.
/// </summary>
sealed class X11Clipboard(nint display) : IClipboard
{
    /// <summary>Most programs answer within it, and the text is there before the next key.</summary>
    static readonly TimeSpan UsualWait = TimeSpan.FromMilliseconds(30);

    static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(30);

    string ownText = "";
    nint ownWindow;

    public void Write(string text)
    {
        Raylib.SetClipboardText(text);
        ownText = text;
        ownWindow = OwnerOn(display);
    }

    public Task<string> ReadAsync()
    {
        if (OwnerOn(display) is var owner && (owner == 0 || owner == ownWindow))
            return Task.FromResult(owner == 0 ? "" : ownText);
        var text = Task.Run(AskOwnerAsync);
        text.Wait(UsualWait);
        return text;
    }

    static nint OwnerOn(nint display) => XGetSelectionOwner(display, Atom(display, "CLIPBOARD"));

    static async Task<string> AskOwnerAsync()
    {
        var connection = XOpenDisplay(null);
        if (connection == 0) return "";
        try
        {
            var window = CreateHiddenWindow(connection);
            var (text, place) = (Atom(connection, "UTF8_STRING"), Atom(connection, "TIDEWOOD_PASTE"));
            XConvertSelection(connection, Atom(connection, "CLIPBOARD"), text, place, window, time: 0);
            using var timeout = new CancellationTokenSource(LongestWait);
            while (!HasAnswer(connection, window)) await Task.Delay(1, timeout.Token);
            return Read(connection, window, place, text);
        }
        catch (OperationCanceledException)
        {
            return "";
        }
        finally
        {
            XCloseDisplay(connection);
        }
    }

    static unsafe bool HasAnswer(nint connection, nint window)
    {
        var answer = stackalloc byte[192]; // The union XEvent on 64 bits.
        return XCheckTypedWindowEvent(connection, window, SelectionNotify, answer);
    }

    /// <summary>Empty for a picture, and for a text of many thousand lines, which would come in pieces.</summary>
    static unsafe string Read(nint connection, nint window, nint place, nint wanted)
    {
        XGetWindowProperty(
            connection, window, place, 0, int.MaxValue, delete: true, type: 0,
            out var type, out _, out var length, out _, out var data);
        if (data == null) return "";
        var text = type == wanted ? Encoding.UTF8.GetString(data, (int)length) : "";
        XFree(data);
        return text;
    }

    [DllImport(Xlib)]
    static extern nint XGetSelectionOwner(nint display, nint selection);

    [DllImport(Xlib)]
    static extern unsafe bool XCheckTypedWindowEvent(nint display, nint window, int type, byte* found);

    [DllImport(Xlib)]
    static extern unsafe int XGetWindowProperty(
        nint display, nint window, nint property, nint offset, nint length, bool delete, nint type,
        out nint actualType, out int format, out nint count, out nint bytesLeft, out byte* data);
}
