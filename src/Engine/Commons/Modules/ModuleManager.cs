/*
 * Holds the installed modules in order of installation and drives their life cycle. Install maps a
 * module under its concrete type and name, initialisation runs in two passes, and the engine calls
 * go to the modules in that same order. The provider decides whether a module counts as installed,
 * while the array decides which modules are called, so Install and Uninstall change both.
 */
using Kestrel.Tidewood.Engine.Commons.Logging;
using static Kestrel.Tidewood.Engine.Commons.Modules.DependencyManager;

namespace Kestrel.Tidewood.Engine.Commons.Modules;

public interface IModuleManager
{
    /// <summary>Creates and maps the module, but doesn't initialise it.</summary>
    T Install<T>(object? moduleName = null) where T : class, ICoreModule, new();

    void Uninstall<T>(object? moduleName = null) where T : class, ICoreModule;

    void InitializeModule<T>(object? moduleName = null) where T : class, ICoreModule;

    void InitializeAll();

    /// <summary>From the last installed to the first. The modules stay installed.</summary>
    void UninitializeAll();
}

public sealed class ModuleManager(
    IDependencyMapper mapper, IDependencyUnmapper unmapper, IDependencyProvider provider, ICoreLogger? logger = null)
    : IModuleManager, IModuleEngineCalls
{
    readonly ICoreLogger logger = logger ?? CoreLoggerFactory.GetLogger<ModuleManager>();

    // Replaced on every change, so that a module may install or uninstall others while all are called.
    ICoreModule[] modules = [];

    public T Install<T>(object? moduleName = null) where T : class, ICoreModule, new()
    {
        // Resolved here and not left to the mapper, because the module's Name gets this value too.
        moduleName ??= DefaultNames.NoName;
        logger.Debug($"Installing {Describe<T>(moduleName)}");
        // Uniqueness is by type and name together, so one type can be installed twice under
        // different names.
        if (provider.Get<T>(moduleName) is not null)
            throw new InvalidOperationException(
                $"Trying to install a module of type {typeof(T)} with name {moduleName} "
                + "but this module already exists.");
        var module = new T { Name = moduleName };
        mapper.Map(module, moduleName);
        modules = [.. modules, module];
        return module;
    }

    public void Uninstall<T>(object? moduleName = null) where T : class, ICoreModule
    {
        logger.Debug($"Uninstalling {Describe<T>(moduleName)}");
        var module = Installed<T>(moduleName, "uninstall");
        // The module leaves the array and the registry before UnInitialize runs, so by then it
        // can't be looked up there or ticked in a new round.
        modules = [.. modules.Where(other => other != module)];
        unmapper.Unmap<T>(moduleName);
        module.UnInitialize(unmapper);
    }

    /// <summary>
    /// Serves a module installed after InitializeAll has run. Both steps follow at once, so
    /// whatever it needs must already be mapped.
    /// </summary>
    public void InitializeModule<T>(object? moduleName = null) where T : class, ICoreModule
    {
        logger.Debug($"Initializing {Describe<T>(moduleName)}");
        var module = Installed<T>(moduleName, "initialize");
        module.Initialize(mapper);
        module.ResolveModuleDependencies(provider);
    }

    public void InitializeAll()
    {
        // Both passes walk the same snapshot. Otherwise a module installed during the first pass
        // would be resolved in the second without having been initialised.
        var installed = modules;
        foreach (var module in installed) module.Initialize(mapper);
        foreach (var module in installed) module.ResolveModuleDependencies(provider);
    }

    public void UninitializeAll()
    {
        logger.Debug($"There are  {modules.Length} installed modules to be uninstalled");
        // Reversed so that a module is taken down before the earlier ones it may rely on. The
        // array is left as it is, so OnDestroy still reaches them afterwards.
        foreach (var module in Enumerable.Reverse(modules)) module.UnInitialize(unmapper);
    }

    public void Tick()
    {
        foreach (var module in modules) module.Tick();
    }

    public void OnDestroy()
    {
        foreach (var module in modules) module.OnDestroy();
    }

    public void OnApplicationPause(bool pauseStatus)
    {
        foreach (var module in modules) module.OnApplicationPause(pauseStatus);
    }

    /// <summary>
    /// The type and name must match those given to Install, because the lookup is by exact type.
    /// </summary>
    T Installed<T>(object? moduleName, string action) where T : class =>
        provider.Get<T>(moduleName) ?? throw new InvalidOperationException(
            $"Trying to {action} module of type {Describe<T>(moduleName)} which wasn't previously installed");
}
