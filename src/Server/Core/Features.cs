using System.Reflection;
using Microsoft.Extensions.DependencyInjection;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>All features in their <see cref="HookOrder"/>. Resolved on first use: features depend on it too.</summary>
sealed class Features(IServiceProvider services)
{
    const BindingFlags AnyMethod = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    public IReadOnlyList<Feature> All => field ??= [.. services.GetServices<Feature>()
        .OrderBy(feature => feature.Order)
        .ThenBy(feature => feature.GetType().FullName, StringComparer.Ordinal)];

    /// <summary>Those that override <see cref="Feature.CatchUp"/>. Each call costs a step of the ledger.</summary>
    public IReadOnlyList<Feature> CatchingUp => field ??= [.. All.Where(feature =>
        feature.GetType().GetMethod(nameof(feature.CatchUp))!.DeclaringType != typeof(Feature))];

    /// <summary>The one feature that implements an interface, for a folder that must not name that feature.</summary>
    public T Get<T>() => All.OfType<T>().Single();

    public IEnumerable<(Feature Feature, MethodInfo Method, T Attribute)> MethodsWith<T>() where T : Attribute =>
        from feature in All
        from method in feature.GetType().GetMethods(AnyMethod)
        let attribute = method.GetCustomAttribute<T>()
        where attribute != null
        select (feature, method, attribute);
}
