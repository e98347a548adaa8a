using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Files and connections together. The runtime has raised its limit as far as it may.</summary>
static class OpenFiles
{
    const int Resource = 7;

    public static int Limit => OperatingSystem.IsLinux() && getrlimit(Resource, out var limits) == 0
        ? (int)Math.Min(limits.Current, int.MaxValue)
        : int.MaxValue;

    [DllImport("libc")]
    static extern int getrlimit(int resource, out Limits limits);

    struct Limits
    {
        public nuint Current, Highest;
    }
}
