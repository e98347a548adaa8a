/*
 * Describes this machine from fixed desktop values, from SystemInfo and Environment, and from the
 * screen's display. Sizes and graphics facts are read anew on each call, so they follow the
 * window, while the values kept with field ??= are worked out once. UniqueId is either a hashed
 * machine id or a generated one, depending on ShouldUseRealDeviceId.
 */
using System.Numerics;
using System.Security.Cryptography;
using System.Text;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Game.Core.Application;

sealed class DeviceInfoService(Secrets secrets, IScreen screen) : IDeviceInfoService
{
    /// <summary>What the server accepts. Only an id that a developer has typed can be shorter.</summary>
    const int ShortestId = 16;

    const float FallbackDPI = 96, InchesToCentimeters = 2.54f;

    public WexoTrackingDeviceType DeviceCategory => WexoTrackingDeviceType.Desktop;

    public WexoTrackingPlatformId PlatformType => WexoTrackingPlatformId.Standalone;

    /// <summary>
    /// The enumeration has just two values, so anything but a local network is reported as
    /// Mobile3G.
    /// </summary>
    public WexoTrackingConnectionType ConnectionType =>
        SystemInfo.IsOnLocalAreaNetwork ? WexoTrackingConnectionType.Wifi : WexoTrackingConnectionType.Mobile3G;

    public WexoTrackingDeviceType DeviceType => WexoTrackingDeviceType.Desktop;

    /// <summary>None: the game comes from no store.</summary>
    public WexoTrackingStoreType StoreType => default;

    public string ProductModel => field ??= SystemInfo.DeviceModel;

    /// <summary>The real id is hashed, so that a server can't match it with those of other programs.</summary>
    public string UniqueId => ShouldUseRealDeviceId && SystemInfo.MachineId is { Length: > 0 } machine
        ? Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"Tidewood {machine}")))
        : FakeId.PadRight(ShortestId, '-');

    /// <summary>
    /// Made on the first request and then read back from the secrets, so the id stays the same. A
    /// Guid's 36 characters need no padding.
    /// </summary>
    string FakeId => secrets.GetOrAdd(IDeviceInfoService.FakeDeviceIdSaveKey, () => $"{Guid.NewGuid()}");

    public Vector2 Resolution => screen.Size;

    /// <summary>
    /// A 1920 x 1080 window at 96 DPI measures 20 x 11.25 inches, so 50.8 x 28.575 cm.
    /// </summary>
    public Vector2 ScreenSizeCm => Resolution / DPI * InchesToCentimeters;

    public float ScreenDiagonalInches => Resolution.Length() / DPI;

    public int CPUMemorySize => SystemInfo.SystemMemorySize;

    public int CPUFreeMemorySize => -1;

    public bool Is64Bit => Environment.Is64BitProcess;

    /// <summary>
    /// A display that reports 0 or less gets 96, so that nothing is divided by zero.
    /// </summary>
    public float DPI => screen.Display.Dpi is > 0 and var dpi ? dpi : FallbackDPI;

    public string GPUName => screen.Display.GpuName;

    public string GPUVendor => screen.Display.GpuVendor;

    public string GPUVersion => screen.Display.GpuVersion;

    public int GPUMemorySize => SystemInfo.GraphicsMemorySize;

    public string CPUArchitecture => field ??= SystemInfo.ProcessorType;

    public int CPUProcessorCount => Environment.ProcessorCount;

    public string OS => SystemInfo.OperatingSystem;

    /// <summary>Such as "OS 6.8.0".</summary>
    public string OSVersion => field ??= OS[OS.IndexOf("OS", StringComparison.Ordinal)..].Split(" /")[0];

    public bool ShouldUseRealDeviceId { get; set; }
}
