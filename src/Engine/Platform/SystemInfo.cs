using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>What the operating system tells about this machine. What it doesn't tell is empty or 0.</summary>
public static class SystemInfo
{
    const int Megabyte = 1 << 20;

    /// <summary>Such as "Linux OS 6.8.0 / Debian 13".</summary>
    public static string OperatingSystem =>
        $"{PlatformUtils.GetCurrentPlatform()} OS {Environment.OSVersion.Version} / {RuntimeInformation.OSDescription}";

    public static string DeviceModel => Read("/sys/class/dmi/id/product_name");

    public static string ProcessorType =>
        Read("/proc/cpuinfo").Split('\n').FirstOrDefault(line => line.StartsWith("model name"))?.Split(':', 2)[1].Trim()
        ?? $"{RuntimeInformation.ProcessArchitecture}";

    /// <summary>In megabytes.</summary>
    public static int SystemMemorySize => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte);

    /// <summary>In megabytes. Only some drivers tell.</summary>
    public static int GraphicsMemorySize =>
        long.TryParse(Read("/sys/class/drm/card0/device/mem_info_vram_total"), out var bytes)
            ? (int)(bytes / Megabyte)
            : 0;

    /// <summary>Identifies the installation of the operating system. Never send it as it is.</summary>
    public static string MachineId => Read("/etc/machine-id");

    public static bool IsOnLocalAreaNetwork => NetworkInterface.GetAllNetworkInterfaces().Any(adapter => adapter is
    {
        OperationalStatus: OperationalStatus.Up,
        NetworkInterfaceType: NetworkInterfaceType.Ethernet or NetworkInterfaceType.Wireless80211,
    });

    static string Read(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllText(path).Trim() : "";
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return "";
        }
    }
}
