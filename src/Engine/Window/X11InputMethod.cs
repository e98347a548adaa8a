using System.Runtime.InteropServices;
using System.Text;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using static Kestrel.Tidewood.Engine.Window.X11;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>
/// The player's input method, such as one for Japanese. While a text field is in use, it gets each key first. It keeps
/// those that belong to a word which isn't confirmed yet, and shows that word in a window of its own beside the caret.
/// Raylib would also let it have the keys that steer, and report those that it keeps. So it is hidden from raylib, and
/// has its own connection.
/// </summary>
sealed unsafe class X11InputMethod : IDisposable
{
    const string Libc = "libc.so.6", Modifiers = "XMODIFIERS";
    const int UsualMilliseconds = 30, PatientMilliseconds = 250;
    const short PollIn = 1;

    /// <summary>XIMPreeditNothing and XIMStatusNothing, which all input methods know.</summary>
    const nint OwnWindows = 0x408;

    readonly nint display;
    readonly InputQueue queue;

    /// <summary>Xlib calls it, so it must not be collected.</summary>
    readonly Destroyed whenGone;

    /// <summary>Never shown. It hears whether the input method answers.</summary>
    readonly nint ear;

    /// <summary>The field that was left had it.</summary>
    nint oldContext;

    nint window, method, context;
    Rect? caret;
    bool hasMoved, isSilent;
    long lastTaken, lastAsked;

    X11InputMethod(nint display, InputQueue queue)
    {
        this.display = display;
        this.queue = queue;
        ear = CreateHiddenWindow(display);
        whenGone = (_, _, _) => method = context = oldContext = 0;
        XSetErrorHandler(&Ignore);
    }

    delegate void Destroyed(nint method, nint data, nint more);

    /// <summary>It has had no time yet to say what it makes of the last key.</summary>
    public bool IsBusy => Environment.TickCount64 - lastTaken < UsualMilliseconds;

    /// <summary>Null if the player has none: raylib composes accents by itself.</summary>
    static string? Name => Environment.GetEnvironmentVariable(Modifiers) is { Length: > 0 } name ? name : null;

    /// <summary>Null also if the screen takes no further connection, as with too many programs.</summary>
    public static X11InputMethod? TryConnect(InputQueue queue) =>
        Name is not null && XOpenDisplay(null) is not 0 and var display ? new(display, queue) : null;

    /// <summary>Raylib looks for one when it opens the window.</summary>
    public static IDisposable? HideFromRaylib()
    {
        if (Name is not { } name) return null;
        setenv(Modifiers, "@im=none", overwrite: true);
        return new DisposeAction(() => setenv(Modifiers, name, overwrite: true));
    }

    /// <param name="caret">Null if no text field is in use.</param>
    public void MoveTo(nint window, Rect? caret)
    {
        (this.window, this.caret, hasMoved) = (window, caret, true);
        if (caret is null && context != 0) (oldContext, context) = (context, 0);
    }

    public bool Takes(X11Event key)
    {
        if (context == 0) return false;
        key.Display = display;
        if (!XFilterEvent(&key, 0)) return false;
        lastTaken = Environment.TickCount64;
        return true;
    }

    /// <summary>
    /// Puts confirmed words into the queue, up to the next key that it doesn't keep. That may come after the text field
    /// was left, and would otherwise stay down.
    /// </summary>
    public bool GivesBack(out X11Event key)
    {
        key = default;
        if (hasMoved) Ask();
        while (HasEvent())
        {
            fixed (X11Event* next = &key)
            {
                XNextEvent(display, next);
                if (next->Type == SelectionNotify) Follow();
                if (XFilterEvent(next, 0) || next->Type is not (KeyPress or KeyRelease)) continue;
                if (next->Button != 0) return true;
                if (next->Type == KeyPress && context != 0) queue.Type(WordOf(next));
            }
        }
        return false;
    }

    public void Dispose() => XCloseDisplay(display);

    /// <summary>Xlib ends the game for an error, such as a key for an input method that has just crashed.</summary>
    [UnmanagedCallersOnly]
    static int Ignore(nint display, nint error) => 0;

    /// <summary>
    /// Xlib waits for the input method when it starts, moves and ends a word, and one that hangs would stop the game.
    /// So this first asks whether it answers, and <see cref="Follow"/> does the rest at once: it may crash a moment
    /// later. While it is silent, keys type by themselves.
    /// </summary>
    void Ask()
    {
        if (!isSilent) lastAsked = Environment.TickCount64;
        (hasMoved, isSilent) = (false, true);
        var server = Atom(display, "@server=" + Name?[(Name.LastIndexOf('=') + 1)..]);
        var locales = Atom(display, "LOCALES");
        XConvertSelection(display, server, locales, locales, ear, time: 0);
    }

    /// <summary>
    /// Waits a little for the answer, or the first letters would overtake their word. Not again until one has come.
    /// </summary>
    bool HasEvent()
    {
        while (XPending(display) == 0)
        {
            var left = lastAsked + PatientMilliseconds - Environment.TickCount64;
            var connection = (File: XConnectionNumber(display), Wanted: PollIn, Got: (short)0);
            if (!isSilent || left <= 0 || poll(&connection, 1, (int)left) <= 0) return false;
        }
        return true;
    }

    void Follow()
    {
        isSilent = false;
        if (oldContext != 0) XDestroyIC(oldContext);
        oldContext = 0;
        if (caret is not { } place) return;
        if (context == 0) Start();
        if (context == 0) return;
        var spot = ((short)place.X, (short)place.Bottom);
        fixed (byte* name = "spotLocation"u8)
        {
            var attributes = XVaCreateNestedList(0, name, &spot, 0);
            XSetICValues(context, "preeditAttributes", attributes, 0);
            XFree(attributes);
        }
    }

    void Start()
    {
        if (method == 0)
        {
            XSetLocaleModifiers("");
            method = XOpenIM(display, 0, 0, 0);
            if (method == 0) return;
            var callback = (Data: (nint)0, Call: Marshal.GetFunctionPointerForDelegate(whenGone));
            XSetIMValues(method, "destroyCallback", &callback, 0);
        }
        context = XCreateIC(method, "inputStyle", OwnWindows, "clientWindow", window, 0);
        if (context != 0) XSetICFocus(context);
    }

    string WordOf(X11Event* confirmed)
    {
        var text = new byte[64];
        while (true)
        {
            fixed (byte* buffer = text)
            {
                var length = Xutf8LookupString(context, confirmed, buffer, text.Length, out _, out _);
                if (length <= text.Length) return Encoding.UTF8.GetString(text, 0, length);
                text = new byte[length];
            }
        }
    }

    [DllImport(Libc)]
    static extern int setenv(string name, string value, bool overwrite);

    [DllImport(Libc)]
    static extern int poll(void* files, nint count, int milliseconds);

    [DllImport(Xlib)]
    static extern nint XSetErrorHandler(delegate* unmanaged<nint, nint, int> handler);

    [DllImport(Xlib)]
    static extern int XConnectionNumber(nint display);

    [DllImport(Xlib)]
    static extern int XPending(nint display);

    [DllImport(Xlib)]
    static extern int XNextEvent(nint display, X11Event* next);

    [DllImport(Xlib)]
    static extern bool XFilterEvent(X11Event* happened, nint window);

    [DllImport(Xlib)]
    static extern nint XSetLocaleModifiers(string modifiers);

    [DllImport(Xlib)]
    static extern nint XOpenIM(nint display, nint database, nint name, nint className);

    [DllImport(Xlib)]
    static extern nint XSetIMValues(nint method, string name, void* value, nint end);

    [DllImport(Xlib)]
    static extern nint XCreateIC(nint method, string first, nint style, string second, nint window, nint end);

    [DllImport(Xlib)]
    static extern void XDestroyIC(nint context);

    [DllImport(Xlib)]
    static extern void XSetICFocus(nint context);

    [DllImport(Xlib)]
    static extern void* XVaCreateNestedList(int unused, byte* name, void* value, nint end);

    [DllImport(Xlib)]
    static extern nint XSetICValues(nint context, string name, void* value, nint end);

    [DllImport(Xlib)]
    static extern int Xutf8LookupString(
        nint context, X11Event* key, byte* text, int size, out nint symbol, out int status);
}
