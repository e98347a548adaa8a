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

    static string GetString(int name)
    {
        var raylib = NativeLibrary.Load(Raylib.NativeLibName, typeof(Raylib).Assembly, null);
        return NativeLibrary.TryGetExport(raylib, "glad_glGetString", out var getString)
            ? Marshal.PtrToStringUTF8((*(delegate* unmanaged<int, nint>*)getString)(name)) ?? ""
            : "";
    }
}
