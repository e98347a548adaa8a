using System.Numerics;
using System.Runtime.InteropServices;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using static Kestrel.Tidewood.Engine.Window.X11;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>
/// What raylib can't do for its window on Linux. It keeps only the last state of each mouse button, so a click between
/// two frames is lost; it lists a frame's keys and characters apart, so their order is lost; it names keys by what an
/// American keyboard has there; its full screen stays above all other windows; and it never hears of a key that is let
/// go while the window manager has the keyboard. Every Linux desktop gets this: raylib is built for X11 alone, so on
/// Wayland its window lives in XWayland.
/// </summary>
sealed unsafe class X11Window : IDisposable
{
    const int ButtonPress = 4, ButtonRelease = 5, FocusOut = 10, MapNotify = 19, ClientMessage = 33;
    const int ControlMask = 1 << 2, LayoutMask = 3 << 13, SubstructureNotifyMask = 1 << 19,
        SubstructureRedirectMask = 1 << 20;
    const uint CoreKeyboard = 0x100;

    /// <summary>The places of an American keyboard's letters, as Linux numbers them.</summary>
    static readonly (int First, string Letters)[] Rows = [(24, "QWERTYUIOP"), (38, "ASDFGHJKL"), (52, "ZXCVBNM")];

    readonly nint display;
    readonly InputQueue queue;
    readonly X11InputMethod? inputMethod;

    /// <summary>Xlib calls them until the window is closed, so they must not be collected.</summary>
    readonly List<WireToEvent> hooks = [];

    /// <summary>What keys and buttons did since the last frame, in order.</summary>
    readonly Queue<X11Event> strokes = [];

    /// <summary>The presses that no release has followed yet, by key.</summary>
    readonly Dictionary<int, X11Event> heldKeys = [];

    nint window;
    bool hasLostKeyboard;

    /// <summary>Which of the player's keyboard layouts is in use, as a mask.</summary>
    int layout;

    X11Window(nint display, InputQueue queue)
    {
        this.display = display;
        this.queue = queue;
        Observe(KeyPress, OnKey, isHeldBack: true);
        Observe(KeyRelease, OnKey, isHeldBack: true);
        Observe(FocusOut, _ => hasLostKeyboard = true);
        Observe(ButtonPress, strokes.Enqueue);
        Observe(ButtonRelease, strokes.Enqueue);
        Observe(MapNotify, mapped => window = mapped.Window);
        layout = FindLayout();
        inputMethod = X11InputMethod.TryConnect(queue);
    }

    delegate int WireToEvent(nint display, X11Event* decoded, nint wire);

    public IClipboard Clipboard => field ??= new X11Clipboard(display);

    /// <summary>Without one, nobody would answer a request for full screen.</summary>
    public bool HasWindowManager
    {
        get
        {
            var sign = Atom(display, "_NET_SUPPORTING_WM_CHECK");
            var properties = XListProperties(display, XDefaultRootWindow(display), out var count);
            var found = new ReadOnlySpan<nint>(properties, count).Contains(sign);
            if (properties != null) XFree(properties);
            return found;
        }
    }

    /// <inheritdoc cref="IScreen.Caret"/>
    public Rect? Caret
    {
        set
        {
            if (field != value) inputMethod?.MoveTo(window, value);
            field = value;
        }
    }

    /// <inheritdoc cref="InputState.KeyAt"/>
    public Key KeyAt(Key place)
    {
        foreach (var (first, letters) in Rows)
            if (letters.IndexOf((char)place) is >= 0 and var column) return PrintedOn(first + column) ?? place;
        return place;
    }

    /// <summary>From now on all buttons and the wheel go into the queue. Nothing on other window systems.</summary>
    public static X11Window? TryAttach(InputQueue queue) =>
        OperatingSystem.IsLinux() && glXGetCurrentDisplay() is not 0 and var display ? new(display, queue) : null;

    /// <summary>Asks the window manager, which also restores size and place. The window must be visible.</summary>
    public void SetFullscreen(bool isFullscreen)
    {
        var request = new X11Event
        {
            Type = ClientMessage, Window = window, Format = 32, Message = Atom(display, "_NET_WM_STATE"),
            Action = isFullscreen ? 1 : 0, Property = Atom(display, "_NET_WM_STATE_FULLSCREEN"),
        };
        var mask = SubstructureNotifyMask | SubstructureRedirectMask;
        XSendEvent(display, XDefaultRootWindow(display), propagate: false, mask, &request);
    }

    /// <summary>
    /// Call it once a frame. Moving the window with Alt, or Alt+Tab without another window, would leave Alt down.
    /// </summary>
    public void LetGoOfLostKeys()
    {
        if (!hasLostKeyboard) return;
        hasLostKeyboard = false;
        foreach (var press in heldKeys.Values)
        {
            var release = press with { Type = KeyRelease };
            XSendEvent(display, window, propagate: false, mask: 0, &release);
        }
    }

    /// <summary>
    /// Puts the buttons into the queue up to the next event of a key, and lets raylib poll that one alone.
    /// </summary>
    /// <param name="printed">What stands on the key, if that is a Latin letter or a sign.</param>
    /// <returns>False if no key is left.</returns>
    public bool PassOnKey(out Key? printed)
    {
        while (TakeStroke(out var stroke))
        {
            if (stroke.Type is KeyPress or KeyRelease)
            {
                printed = PrintedOn(stroke.Button);
                stroke.Display = display; // The input method gives keys back on a connection of its own.
                XPutBackEvent(display, &stroke);
                return true;
            }
            OnButton(stroke);
        }
        printed = null;
        return false;
    }

    /// <summary>Only once raylib has closed the window.</summary>
    public void Dispose() => inputMethod?.Dispose();

    /// <summary>
    /// In order, without the keys that the input method keeps. A click waits for its answer, as it may lead what was
    /// typed into another field.
    /// </summary>
    bool TakeStroke(out X11Event stroke)
    {
        while (true)
        {
            if (inputMethod is not null && inputMethod.GivesBack(out stroke)) return true;
            if (!strokes.TryPeek(out stroke)) return false;
            var isKey = stroke.Type is KeyPress or KeyRelease;
            if (!isKey && inputMethod is { IsBusy: true }) return false;
            strokes.Dequeue();
            if (!isKey || inputMethod is null || !inputMethod.Takes(stroke)) return true;
        }
    }

    /// <summary>Each key tells it, but who only clicks reads hints before the first one.</summary>
    int FindLayout()
    {
        var state = stackalloc byte[18]; // XkbStateRec, which begins with the number of the layout
        XkbGetState(display, CoreKeyboard, state);
        return state[0] << 13 & LayoutMask;
    }

    /// <summary>Sees each event of a type as Xlib decodes it.</summary>
    /// <param name="isHeldBack">Raylib doesn't get it, until it is put back.</param>
    void Observe(int type, Action<X11Event> observe, bool isHeldBack = false)
    {
        delegate* unmanaged<nint, X11Event*, nint, int> decode = null;
        hooks.Add((connection, decoded, wire) =>
        {
            var isValid = decode(connection, decoded, wire);
            if (isValid != 0) observe(*decoded);
            return isHeldBack ? 0 : isValid;
        });
        var hook = Marshal.GetFunctionPointerForDelegate(hooks[^1]);
        decode = (delegate* unmanaged<nint, X11Event*, nint, int>)XESetWireToEvent(display, type, hook);
    }

    void OnKey(X11Event key)
    {
        layout = key.Modifiers & LayoutMask;
        if (key.Type == KeyPress) heldKeys[key.Button] = key;
        else heldKeys.Remove(key.Button);
        strokes.Enqueue(key);
    }

    void OnButton(X11Event mouse)
    {
        var position = new Vector2(mouse.X, mouse.Y);
        if (KeyOf(mouse.Button) is not { } button)
        {
            if (mouse.Type == ButtonPress) queue.Scroll(NotchOf(mouse.Button));
        }
        else if (mouse.Type == ButtonPress) queue.PressButton(button, position, mouse.Milliseconds / 1000d);
        else queue.ReleaseButton(button, position);
    }

    static Key? KeyOf(int button) => button switch
    {
        1 => Key.MouseLeft, 2 => Key.MouseMiddle, 3 => Key.MouseRight, 8 => Key.MouseBack, 9 => Key.MouseForward,
        _ => null,
    };

    /// <summary>
    /// Control makes Xlib look for Latin letters in the player's other layouts, if the one in use has none.
    /// </summary>
    Key? PrintedOn(int key)
    {
        var press = new X11Event { Type = KeyPress, Display = display, Button = key, Modifiers = layout | ControlMask };
        XLookupString(&press, buffer: null, size: 0, out var symbol, state: 0);
        return symbol is > ' ' and <= 'z' ? (Key)char.ToUpperInvariant((char)symbol) : null;
    }

    static Vector2 NotchOf(int button) => button switch
    {
        4 => Vector2.UnitY, 5 => -Vector2.UnitY, 6 => Vector2.UnitX, 7 => -Vector2.UnitX,
        _ => Vector2.Zero,
    };

    [DllImport("libGL.so.1")]
    static extern nint glXGetCurrentDisplay();

    [DllImport(Xlib)]
    static extern nint XESetWireToEvent(nint display, int type, nint decode);

    [DllImport(Xlib)]
    static extern nint* XListProperties(nint display, nint window, out int count);

    [DllImport(Xlib)]
    static extern int XLookupString(X11Event* key, byte* buffer, int size, out nint symbol, nint state);

    [DllImport(Xlib)]
    static extern int XkbGetState(nint display, uint device, byte* state);

    [DllImport(Xlib)]
    static extern int XPutBackEvent(nint display, X11Event* pending);

    [DllImport(Xlib)]
    static extern int XSendEvent(nint display, nint window, bool propagate, nint mask, X11Event* sent);
}
