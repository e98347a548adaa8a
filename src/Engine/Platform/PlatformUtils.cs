using Kestrel.Tidewood.Engine.Conditions;

namespace Kestrel.Tidewood.Engine.Platform;

[Flags]
public enum Platform
{
    None = 1,
    Android = 2,
    Ios = 4,
    Uwp = 8,
    Windows = 16,
    Mac = 32,
    Linux = 64,
    Webgl = 128,
    NintendoSwitch = 256,
}

public static class PlatformUtils
{
    public static Platform GetCurrentPlatform() =>
        OperatingSystem.IsWindows() ? Platform.Windows : OperatingSystem.IsMacOS() ? Platform.Mac : Platform.Linux;

    public static bool IsCurrentPlatform(Platform flags) => flags.HasFlag(GetCurrentPlatform());
}

public sealed class PlatformCondition(Platform platform) : AScriptableCondition
{
    public override bool IsConditionTrue() => PlatformUtils.IsCurrentPlatform(platform);

    public override string ToString() => $"Is {platform}";
}
