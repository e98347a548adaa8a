/*
 * Defines the numbered categories for tracking, and converts stores and platforms to the
 * protocol's types by casting the number. Reordering or inserting a member shifts the numbers
 * after it and so changes what is sent.
 */
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Core.Application;

// The numbers of these enumerations are sent at login and with tracking events.

public enum WexoTrackingDeviceType
{
    Unknown, Desktop, IPad, IPod, IPhone, AndroidPhone, WindowsPhone, AndroidTablet, WindowsTablet, AmazonDevice,
    AppleTV, AndroidTV, SmartTV, TVBox, NintendoSwitch,
}

public enum WexoTrackingConnectionType { Wifi, Mobile3G }

public enum WexoTrackingPlatformId
{
    Unknown, Web, Ios, Android, Facebook, Steam, Editor, Standalone, FacebookArcade, Amazon, Huawei,
    UniversalWindowsPlatform, NintendoSwitch,
}

public enum WexoTrackingStoreType
{
    /// <summary>
    /// Counting starts at 1, which leaves 0, the default, to mean no store.
    /// </summary>
    Itunes = 1, GooglePlay, Amazon, WildTangent, Qh360, Facebook, Samsung, FacebookArcade, Web, Huawei, Microsoft,
    Steam, NowGg, MacAppStore, Xsolla, NintendoEShop,
}

/// <summary>The protocol uses the same numbers, with one exception.</summary>
public static class DeviceInfoExtension
{
    /// <summary>
    /// The default has no named member, so IsDefined alone would reject it. Steam passes as 12,
    /// FacebookArcade (8) becomes StoreFacebook, and 17 throws.
    /// </summary>
    public static StoreType ToProtobufType(this WexoTrackingStoreType wexoTrackingStoreType) =>
        wexoTrackingStoreType == WexoTrackingStoreType.FacebookArcade ? StoreType.StoreFacebook
        : wexoTrackingStoreType == default || Enum.IsDefined(wexoTrackingStoreType) ? (StoreType)wexoTrackingStoreType
        : throw new ArgumentOutOfRangeException(nameof(wexoTrackingStoreType), wexoTrackingStoreType, null);

    public static PlatformType ToProtobufType(this WexoTrackingPlatformId wexoPlatformId) =>
        Enum.IsDefined(wexoPlatformId)
            ? (PlatformType)wexoPlatformId
            : throw new ArgumentOutOfRangeException(nameof(wexoPlatformId), wexoPlatformId, null);
}
