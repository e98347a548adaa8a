/*
 * Fills the dependency injection container by reflection. AddGameServer registers the options, a
 * few root classes and the concrete Feature subclasses of the assembly, and AddWithDependencies
 * follows their constructor parameters from there. A new feature therefore needs no entry here.
 */
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Network;
using Microsoft.Extensions.DependencyInjection;

namespace Kestrel.Tidewood.Server;

static class ServerServices
{
    /// <summary>Registers every feature and every class that their constructors ask for, each as a singleton.</summary>
    public static void AddGameServer(this IServiceCollection services, ServerOptions options)
    {
        services.AddSingleton(options).AddSingleton(options.Design);
        // The recursion skips abstract types, interfaces included, so this one is mapped by hand,
        // to the same Sessions object that others get.
        services.AddSingleton<IClients>(provider => provider.GetRequiredService<Sessions>());
        foreach (var type in (Type[])[typeof(Sockets), typeof(Ticker), typeof(World)])
            services.AddWithDependencies(type);

        var features = typeof(Feature).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Feature)) && !type.IsAbstract);
        foreach (var feature in features)
            services.AddFeature(feature);
    }

    public static void AddFeature(this IServiceCollection services, Type feature)
    {
        services.AddWithDependencies(feature);
        // Forwards to the singleton above, so whoever asks for the features as Feature shares the
        // instance that others get by its class.
        services.AddSingleton(provider => (Feature)provider.GetRequiredService(feature));
    }

    static void AddWithDependencies(this IServiceCollection services, Type type)
    {
        if (type.IsAbstract || services.Any(known => known.ServiceType == type))
            return;
        // Registered before its parameters are visited, so a type met again ends the recursion.
        // Single throws unless there is exactly one public constructor.
        services.AddSingleton(type);
        foreach (var parameter in type.GetConstructors().Single().GetParameters())
            services.AddWithDependencies(parameter.ParameterType);
    }
}
