using System.Numerics;

namespace Kestrel.Tidewood.Game.Core.Application;

/// <summary>What the login, error reports and tracking say about this machine. Memory sizes are in megabytes.</summary>
public interface IDeviceInfoService
{
    /// <summary>The key of the generated device id among the secrets.</summary>
    const string FakeDeviceIdSaveKey = "FakeDeviceId";

    WexoTrackingDeviceType DeviceCategory { get; }

    WexoTrackingPlatformId PlatformType { get; }

    WexoTrackingConnectionType ConnectionType { get; }

    WexoTrackingDeviceType DeviceType { get; }

    WexoTrackingStoreType StoreType { get; }

    string ProductModel { get; }

    /// <summary>This id alone signs the player in. It belongs in no log and in no tracking event.</summary>
    string UniqueId { get; }

    /// <summary>Of the window, in pixels.</summary>
    Vector2 Resolution { get; }

    Vector2 ScreenSizeCm { get; }

    float ScreenDiagonalInches { get; }

    int CPUMemorySize { get; }

    /// <summary>-1: it isn't measured.</summary>
    int CPUFreeMemorySize { get; }

    bool Is64Bit { get; }

    float DPI { get; }

    string GPUName { get; }

    string GPUVendor { get; }

    string GPUVersion { get; }

    int GPUMemorySize { get; }

    string CPUArchitecture { get; }

    int CPUProcessorCount { get; }

    string OS { get; }

    string OSVersion { get; }

    /// <summary>Derives <see cref="UniqueId"/> from the machine instead of generating one.</summary>
    bool ShouldUseRealDeviceId { get; set; }
}
