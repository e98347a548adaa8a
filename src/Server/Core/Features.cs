namespace Kestrel.Tidewood.Server.Core;

/// <summary>All features, in the order of their names.</summary>
sealed class Features(Parts parts)
{
    readonly Lazy<Feature[]> all = new(() => [.. typeof(Feature).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(Feature)))
        .OrderBy(type => type.FullName, StringComparer.Ordinal)
        .Select(type => (Feature)parts.Get(type))]);

    public IReadOnlyList<Feature> All => all.Value;
}
