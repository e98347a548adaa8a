using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Raylib_cs;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>The native window.</summary>
public sealed class DesktopWindow : IScreen
{
    const int FramesPerSecond = 60, FramesWhileBehind = 20, FramesWhileMinimised = 15;

    /// <summary>Below this, texts can't be read.</summary>
    const int MinWidth = 800, MinHeight = 600;

    /// <summary>A window can't have more pixels than this in a row or column, whatever was asked for.</summary>
    public const int MaxSize = 8192;

    const int IconSize = 128;

    /// <summary>What the first window takes of its monitor, and what it takes of a small one.</summary>
    const float UsualShare = .75f, LargestShare = .9f;

    readonly InputQueue queue = new();
    readonly RaylibInput raylibInput;
    readonly X11Window? x11;
    WindowPlacement placement;
    bool isShown, isCloseRequested, hadFocus;
    int cap;

    /// <param name="lastPlacement">None if this is the player's first window.</param>
    public DesktopWindow(string title, WindowPlacement? lastPlacement)
    {
        placement = lastPlacement ?? new(1280, 720);
        var (width, height) = (
            Math.Clamp(placement.Width, MinWidth, MaxSize), Math.Clamp(placement.Height, MinHeight, MaxSize));
        RaylibLog.Listen();
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow | ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow);
        using (X11InputMethod.HideFromRaylib()) Raylib.InitWindow(width, height, title);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(MinWidth, MinHeight);
        if (placement is { X: { } x, Y: { } y } && IsOnAMonitor(new(x + width / 2, y))) Raylib.SetWindowPosition(x, y);
        var isFromLastTime = placement.X is not null;
        if (lastPlacement is null || isFromLastTime && !HasRoomFor(width, height)) TakeShareOfMonitor();
        raylibInput = new(queue);
        x11 = X11Window.TryAttach(queue);
        Clipboard = x11?.Clipboard ?? new WindowClipboard();
    }

    public int FrameCap { get; set; } = FramesPerSecond;

    /// <summary>It keeps the monitor's resolution, and other windows may come before it.</summary>
    public bool IsFullscreen
    {
        get;
        set
        {
            if (field == value) return;
            placement = Placement;
            field = value;
            if (isShown) ApplyFullscreen();
        }
    }

    public bool ShowsHand
    {
        get;
        set
        {
            if (field != value) Raylib.SetMouseCursor(value ? MouseCursor.PointingHand : MouseCursor.Arrow);
            field = value;
        }
    }

    /// <summary>What to open the window with next time.</summary>
    public WindowPlacement Placement
    {
        get
        {
            if (!isShown || IsFullscreen || IsMinimised) return placement;
            if (Raylib.IsWindowMaximized()) return placement with { IsMaximised = true };
            var position = Raylib.GetWindowPosition();
            return new((int)Size.X, (int)Size.Y) { X = (int)position.X, Y = (int)position.Y };
        }
    }

    public Vector2 Size => new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    public float Scale => Math.Clamp(Raylib.GetWindowScaleDPI().Y, 1, 4);

    public bool IsCloseRequested => isCloseRequested |= Raylib.WindowShouldClose();

    public bool IsMinimised => Raylib.IsWindowMinimized();

    public IClipboard Clipboard { get; }

    public DisplayInfo Display
    {
        get
        {
            var monitor = Raylib.GetCurrentMonitor();
            var inches = Raylib.GetMonitorPhysicalWidth(monitor) / 25.4f;
            var dpi = inches > 0 ? Raylib.GetMonitorWidth(monitor) / inches : 0;
            return new(dpi, GraphicsCard.Name, GraphicsCard.Vendor, GraphicsCard.Version);
        }
    }

    public Rect? Caret { set => x11?.Caret = IsBehindOthers ? null : value; }

    public Key KeyAt(Key place) => x11?.KeyAt(place) ?? place;

    public void Collect(InputState input)
    {
        input.HasFocus = Raylib.IsWindowFocused();
        hadFocus |= input.HasFocus;
        x11?.LetGoOfLostKeys();
        raylibInput.ReadKeyboard();
        if (x11 is null) raylibInput.ReadMouse();
        while (x11 is not null && x11.PassOnKey(out var printed))
        {
            Raylib.PollInputEvents();
            // The next poll forgets it.
            isCloseRequested |= Raylib.WindowShouldClose();
            raylibInput.ReadKeyboard(printed);
        }
        var hasPointer = Raylib.IsCursorOnScreen() || input.IsDown(Key.MouseLeft);
        queue.DeliverTo(input, hasPointer ? Raylib.GetMousePosition() : null);
    }

    public void Present(Action draw)
    {
#pragma warning disable RS0030 // This is the wait between frames. That of raylib spins for a part of it.
        if (IsMinimised) Thread.Sleep(1000 / FramesWhileMinimised);
#pragma warning restore RS0030
        // On a slow screen, a picture for each of many quick clicks would leave the game seconds behind the player.
        if (IsMinimised || queue.IsBehind)
        {
            Raylib.PollInputEvents();
            return;
        }
        if (FramesWanted != cap) Raylib.SetTargetFPS(cap = FramesWanted);
        Raylib.BeginDrawing();
        Guard.Run(draw);
        Raylib.EndDrawing();
        if (!isShown) Show();
    }

    /// <param name="file">A square picture. Without one the window keeps the system's icon.</param>
    public unsafe void SetIcon(Stream? file)
    {
        using var picture = file is null ? null : SKImage.FromEncodedData(file);
        if (picture is null) return;
        using var icon = new SKBitmap(IconSize, IconSize, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        picture.ScalePixels(icon.PeekPixels(), new SKSamplingOptions(SKFilterMode.Linear));
        Raylib.SetWindowIcon(new()
        {
            Data = (void*)icon.GetPixels(), Width = IconSize, Height = IconSize, Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        });
    }

    public void BringToFront() => Raylib.SetWindowFocused();

    public void Dispose()
    {
        Raylib.CloseWindow();
        x11?.Dispose();
    }

    /// <summary>
    /// Or beside the one that the player works in. A screen without a window manager never gives it the focus.
    /// </summary>
    bool IsBehindOthers => hadFocus && !Raylib.IsWindowFocused();

    /// <summary>Behind other windows, it leaves most of the processor to them.</summary>
    int FramesWanted => IsBehindOthers ? Math.Min(FrameCap, FramesWhileBehind) : FrameCap;

    /// <summary>After the first frame: until then the window would be black.</summary>
    void Show()
    {
        isShown = true;
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        if (placement.IsMaximised) Raylib.MaximizeWindow();
        if (IsFullscreen) ApplyFullscreen();
    }

    void ApplyFullscreen()
    {
        if (x11 is { HasWindowManager: true }) x11.SetFullscreen(IsFullscreen);
        else
        {
            Raylib.ToggleBorderlessWindowed();
            Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
        }
    }

    void TakeShareOfMonitor()
    {
        var monitor = BoundsOf(Raylib.GetCurrentMonitor());
        var least = new Vector2(placement.Width, placement.Height) * Scale;
        var size = Vector2.Min(Vector2.Max(least, monitor.Size * UsualShare), monitor.Size * LargestShare);
        var corner = monitor.Center - size / 2;
        placement = placement with { Width = (int)size.X, Height = (int)size.Y };
        Raylib.SetWindowSize(placement.Width, placement.Height);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    /// <summary>The monitor that a window was on last time may be gone.</summary>
    static bool IsOnAMonitor(Vector2 point) => Monitors.Any(monitor => monitor.Contains(point));

    static bool HasRoomFor(int width, int height) =>
        width <= Monitors.Sum(monitor => monitor.Width) && height <= Monitors.Sum(monitor => monitor.Height);

    static IEnumerable<Rect> Monitors => Enumerable.Range(0, Raylib.GetMonitorCount()).Select(BoundsOf);

    static Rect BoundsOf(int monitor) => new(
        Raylib.GetMonitorPosition(monitor), new(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)));
}
