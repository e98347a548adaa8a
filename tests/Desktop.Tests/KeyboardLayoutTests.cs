using System.Runtime.InteropServices;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Desktop.Tests;

public sealed class KeyboardLayoutTests
{
    const string Xlib = "libX11.so.6";
    const uint CoreKeyboard = 0x100;

    [Fact]
    public void A_new_window_knows_which_of_several_layouts_is_in_use()
    {
        using var desktop = new VirtualDesktop();
        desktop.UseKeyboard("us,fr");
        var display = XOpenDisplay(null);
        XkbLockGroup(display, CoreKeyboard, group: 1);
        XCloseDisplay(display);

        using var window = new DesktopWindow("Test", new(800, 600));
        Assert.Equal(Key.Z, window.KeyAt(Key.W));
    }

    [DllImport(Xlib)]
    static extern nint XOpenDisplay(string? name);

    [DllImport(Xlib)]
    static extern int XkbLockGroup(nint display, uint device, uint group);

    [DllImport(Xlib)]
    static extern int XCloseDisplay(nint display);
}
