using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>The fields of the union XEvent that are needed here, on 64 bits.</summary>
[StructLayout(LayoutKind.Explicit, Size = 192)]
struct X11Event
{
    [FieldOffset(0)] public int Type;
    [FieldOffset(24)] public nint Display;
    [FieldOffset(32)] public nint Window;

    // XButtonEvent, and XKeyEvent with a key for the button
    [FieldOffset(56)] public ulong Milliseconds;
    [FieldOffset(64)] public int X;
    [FieldOffset(68)] public int Y;
    [FieldOffset(80)] public int Modifiers;
    [FieldOffset(84)] public int Button;

    // XClientMessageEvent
    [FieldOffset(40)] public nint Message;
    [FieldOffset(48)] public int Format;
    [FieldOffset(56)] public nint Action;
    [FieldOffset(64)] public nint Property;
}
