/*
 * Joins a service registry and a module manager in one component of the stage. Services, modules
 * and ready callbacks are registered first; OnStarted then initialises the modules and runs the
 * callbacks. From then on frames, pauses and destruction are passed on to the modules through the
 * engine calls.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Commons.Logging;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Commons.Modules;

/// <summary>The module container of a stage. It initialises its modules before its first frame.</summary>
public sealed class Modularity : Singleton<Modularity>, IUpdated
{
    static readonly ICoreLogger Logger = CoreLoggerFactory.GetLogger<Modularity>();

    readonly List<Action> onReadyCallbacks = [];
    IDependencyMapper mapper;
    IDependencyUnmapper unmapper;
    IDependencyProvider provider;
    IModuleManager modules;
    IModuleEngineCalls engineCalls;

    /// <summary>
    /// One DependencyManager plays all three roles, so a module that the manager maps can also be
    /// fetched with GetService.
    /// </summary>
    public Modularity()
    {
        var dependencies = new DependencyManager();
        var manager = new ModuleManager(dependencies, dependencies, dependencies);
        OverrideDependencyHandling(dependencies, dependencies, dependencies);
        OverrideModuleHandling(manager, manager);
    }

    public bool Initialized { get; set; }

    /// <summary>
    /// Swaps only the references held here. A module manager keeps the mapper and provider it was
    /// built with, so replace it as well if modules are to use the new registry. Existing mappings
    /// aren't carried over.
    /// </summary>
    [MemberNotNull(nameof(mapper), nameof(unmapper), nameof(provider))]
    public void OverrideDependencyHandling(
        IDependencyMapper newMapper, IDependencyUnmapper newUnmapper, IDependencyProvider newProvider)
    {
        mapper = newMapper;
        unmapper = newUnmapper;
        provider = newProvider;
    }

    /// <summary>
    /// Modules installed in the previous manager aren't moved, and no longer get calls from here.
    /// The constructor passes one object for both parameters, so that the modules installed are
    /// also the ones ticked.
    /// </summary>
    [MemberNotNull(nameof(modules), nameof(engineCalls))]
    public void OverrideModuleHandling(IModuleManager moduleManager, IModuleEngineCalls moduleEngineCalls)
    {
        modules = moduleManager;
        engineCalls = moduleEngineCalls;
    }

    public IModuleManager GetModuleManager() => modules;

    public void MapService<T>(T instance, object? mappingName = null) where T : class =>
        mapper.Map(instance, mappingName);

    public void UnmapService<T>(object? mappingName = null) where T : class => unmapper.Unmap<T>(mappingName);

    public bool HasService<T>(object? mappingName = null) where T : class => provider.Get<T>(mappingName) is not null;

    /// <summary>
    /// Throws where HasService would answer false, so ask that first when a service is optional.
    /// </summary>
    public T GetService<T>(object? mappingName = null) where T : class =>
        provider.Get<T>(mappingName) ?? throw new InvalidOperationException(mappingName is null
            ? $"Modularity has no mapping for type {typeof(T)}"
            : $"Modularity has no mapping for type {DependencyManager.Describe<T>(mappingName)}");

    public T InstallModule<T>(object? moduleName = null) where T : class, ICoreModule, new() =>
        modules.Install<T>(moduleName);

    public void UninstallModule<T>(object? moduleName = null) where T : class, ICoreModule =>
        modules.Uninstall<T>(moduleName);

    public void AddOnReadyCallback(Action callback)
    {
        if (Initialized)
            throw new InvalidOperationException(
                "You are adding callbacks way too late! Modularity was already initialized!");
        onReadyCallbacks.Add(callback);
    }

    public void Update(float delta) => engineCalls.Tick();

    /// <summary>
    /// The modules are uninitialised before the base destroys the object, while this component
    /// still exists.
    /// </summary>
    public override void Dispose()
    {
        modules.UninitializeAll();
        base.Dispose();
    }

    protected override void OnEnabled()
    {
        // Leaving the foreground is a pause, so modules get true then and false on return. The
        // lambdas read the field when the event arrives, so a later override takes effect.
        Listen<ApplicationDidExitForegroundEvent>(_ => engineCalls.OnApplicationPause(true));
        Listen<ApplicationDidEnterForegroundEvent>(_ => engineCalls.OnApplicationPause(false));
    }

    protected override void OnStarted()
    {
        Logger.Debug($"Initializing Modularity {CommonsModule.Version}");
        if (Initialized)
        {
            Logger.Warn("Already initialized Modularity once! Don't do it again!");
            return;
        }
        // If a module throws here, Initialized stays false and no ready callback runs.
        modules.InitializeAll();
        // Set before the callbacks run: one that tries to add another gets the exception of
        // AddOnReadyCallback instead of changing the list during the loop.
        Initialized = true;
        Logger.Debug("Modularity onReady callbacks triggering...");
        foreach (var callback in onReadyCallbacks) callback();
        onReadyCallbacks.Clear();
    }

    protected override void OnDestroyed()
    {
        Logger.Debug("OnDestroy called on Modularity");
        base.OnDestroyed();
        engineCalls.OnDestroy();
    }
}
