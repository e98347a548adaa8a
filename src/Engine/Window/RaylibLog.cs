using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Kestrel.Tidewood.Engine.Core;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Window;

/// <summary>Brings what raylib complains about into the game's log.</summary>
static unsafe class RaylibLog
{
    /// <summary>No screen, no OpenGL, an old one, or none that fits.</summary>
    static readonly string[] Fatal =
        ["Error: 65550", "Error: 65542", "Error: 65543", "Error: 65545", "Failed to initialize"];

    public static void Listen()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&OnMessage);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnMessage(int level, sbyte* format, sbyte* arguments)
    {
        var text = Logging.GetLogMessage((nint)format, (nint)arguments);
        if (level >= (int)TraceLogLevel.Error) Log.Error<DesktopWindow>(text);
        else Log.Warning<DesktopWindow>(text);
        if (!Raylib.IsWindowReady() && text.StartsWith("GLFW", StringComparison.Ordinal) && Fatal.Any(text.Contains))
            ExitWithoutWindow();
    }

    /// <summary>Raylib itself would go on and crash.</summary>
    static void ExitWithoutWindow()
    {
        Log.ToConsole("No window could be opened. Tidewood needs a screen and OpenGL 3.3 or newer.");
        Environment.Exit(1);
    }
}
