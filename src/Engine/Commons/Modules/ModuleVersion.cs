/*
 * Describes a version as a compatibility value, three numbers and an optional text, all of which
 * count when two versions are compared.
 */
namespace Kestrel.Tidewood.Engine.Commons.Modules;

public enum ModuleCompatibility { TAVRI, KUMO }

public readonly record struct ModuleVersion(
    ModuleCompatibility Compatibility, int Major, int Minor, int Bugfix, string Version = "")
{
    /// <summary>
    /// A given text wins: CommonsModule.Version prints KUMO-2.12.0-SNAPSHOT, where its numbers
    /// alone would give KUMO-2.12.0.
    /// </summary>
    public override string ToString() =>
        string.IsNullOrEmpty(Version) ? $"{Compatibility}-{Major}.{Minor}.{Bugfix}" : Version;
}

public static class CommonsModule
{
    public static readonly ModuleVersion Version = new(ModuleCompatibility.KUMO, 2, 12, 0, "KUMO-2.12.0-SNAPSHOT");
}
