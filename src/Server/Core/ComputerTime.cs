using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>This computer's clock. Its timestamps also count the time that a Linux computer sleeps.</summary>
public sealed class ComputerTime : TimeProvider
{
    const int SinceBoot = 7;

    public override long GetTimestamp() => OperatingSystem.IsLinux() && clock_gettime(SinceBoot, out var time) == 0
        ? time.Seconds * TimestampFrequency + time.Nanoseconds
        : base.GetTimestamp();

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out Time time);

    struct Time
    {
        public nint Seconds, Nanoseconds;
    }
}
