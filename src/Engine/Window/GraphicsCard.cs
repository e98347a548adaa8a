using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>What draws the open window.</summary>
static unsafe class GraphicsCard
{
    const int GlVendor = 0x1F00, GlRenderer = 0x1F01, GlVersion = 0x1F02;

    static readonly string[] SoftwareRenderers =
        ["llvmpipe", "softpipe", "SwiftShader", "GDI Generic", "Microsoft Basic Render"];

    /// <summary>Empty if it doesn't tell.</summary>
    public static string Name => GetString(GlRenderer);

    public static string Vendor => GetString(GlVendor);

    public static string Version => GetString(GlVersion);

    /// <summary>The processor must do its work, and takes much longer.</summary>
    public static bool IsMissing =>
        SoftwareRenderers.Any(name => Name.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>The address of a function of the driver that raylib doesn't wrap; 0 if there is none.</summary>
    public static nint Function(string name)
    {
        var raylib = NativeLibrary.Load(Raylib.NativeLibName, typeof(Raylib).Assembly, null);
        return NativeLibrary.TryGetExport(raylib, $"glad_{name}", out var variable) ? *(nint*)variable : 0;
    }

    static string GetString(int name) => Function("glGetString") is var getString and not 0
        ? Marshal.PtrToStringUTF8(((delegate* unmanaged<int, nint>)getString)(name)) ?? ""
        : "";
}
