using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>What draws the open window.</summary>
static unsafe class GraphicsCard
{
    const int Renderer = 0x1F01;

    /// <summary>Programs that stand in for a card.</summary>
    static readonly string[] StandIns = ["llvmpipe", "softpipe", "SwiftShader", "GDI Generic", "Microsoft Basic Render"];

    /// <summary>Empty if it doesn't tell.</summary>
    public static string Name
    {
        get
        {
            var raylib = NativeLibrary.Load(Raylib.NativeLibName, typeof(Raylib).Assembly, null);
            return NativeLibrary.TryGetExport(raylib, "glad_glGetString", out var getString)
                ? Marshal.PtrToStringUTF8((*(delegate* unmanaged<int, nint>*)getString)(Renderer)) ?? ""
                : "";
        }
    }

    /// <summary>The processor must do its work, and takes much longer.</summary>
    public static bool IsMissing => StandIns.Any(name => Name.Contains(name, StringComparison.OrdinalIgnoreCase));
}
