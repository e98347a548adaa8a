using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>The native window.</summary>
public sealed class DesktopWindow : IScreen
{
    const int FramesPerSecond = 60, FramesWhileMinimised = 15;

    static readonly (MouseButton Button, Key Key)[] Buttons =
    [
        (MouseButton.Left, Key.MouseLeft), (MouseButton.Right, Key.MouseRight), (MouseButton.Middle, Key.MouseMiddle),
        (MouseButton.Back, Key.MouseBack), (MouseButton.Forward, Key.MouseForward),
    ];

    static readonly Key[] Keys = [.. Enum.GetValues<Key>().Where(key => key >= Key.Space)];

    int cap;

    /// <param name="smoothEdges">Only with a graphics card: without one, the frame would take half as long again.</param>
    public DesktopWindow(string title, int width, int height, bool smoothEdges)
    {
        RaylibLog.Listen();
        Open(title, width, height, ConfigFlags.HiddenWindow);
        if (smoothEdges && !GraphicsCard.IsMissing)
        {
            Raylib.CloseWindow();
            Open(title, width, height, ConfigFlags.HiddenWindow | ConfigFlags.Msaa4xHint);
        }
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(200, 150);
        FrameCap = FramesPerSecond;
    }

    public int FrameCap { get; set; }

    /// <summary>A window without frame that fills the screen: switching to other programs stays quick.</summary>
    public bool IsFullscreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            if (value != IsFullscreen) Raylib.ToggleBorderlessWindowed();
        }
    }

    public Vector2 Size => new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    public bool IsCloseRequested => Raylib.WindowShouldClose();

    public bool IsMinimised => Raylib.IsWindowMinimized();

    public IClipboard Clipboard { get; } = new WindowClipboard();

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

    public void Collect(InputState input)
    {
        input.HasFocus = Raylib.IsWindowFocused();
        input.Pointer = Raylib.IsCursorOnScreen() || input.IsDown(Key.MouseLeft) ? Raylib.GetMousePosition() : null;
        foreach (var (button, key) in Buttons)
        {
            if (Raylib.IsMouseButtonPressed(button)) input.Press(key);
            if (Raylib.IsMouseButtonReleased(button)) input.Release(key);
        }
        foreach (var key in Keys)
        {
            if (Raylib.IsKeyPressedRepeat((KeyboardKey)key)) input.Press(key);
            if (Raylib.IsKeyReleased((KeyboardKey)key)) input.Release(key);
        }
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
        {
            input.Press((Key)key);
            if (!Raylib.IsKeyDown((KeyboardKey)key)) input.Release((Key)key); // a tap shorter than the frame
        }
        input.Scroll(Raylib.GetMouseWheelMoveV());
        for (var character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
            input.Type(char.ConvertFromUtf32(character));
    }

    public void Present(Action draw)
    {
        var wanted = IsMinimised ? FramesWhileMinimised : FrameCap;
        if (wanted != cap) Raylib.SetTargetFPS(cap = wanted);
        Raylib.BeginDrawing();
        Guard.Run(draw);
        Raylib.EndDrawing();
        if (Raylib.IsWindowHidden()) Raylib.ClearWindowState(ConfigFlags.HiddenWindow); // until now it was black
    }

    public void Dispose() => Raylib.CloseWindow();

    static void Open(string title, int width, int height, ConfigFlags flags)
    {
        Raylib.SetConfigFlags(flags | ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow(width, height, title);
    }
}
