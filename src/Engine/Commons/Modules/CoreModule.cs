/*
 * Defines the life cycle of a module and the engine calls that are forwarded to it. ModuleManager
 * runs Initialize, then ResolveModuleDependencies, and UnInitialize at teardown.
 */
namespace Kestrel.Tidewood.Engine.Commons.Modules;

/// <summary>Every module has mapped what it offers before any module resolves what it needs.</summary>
public interface ICoreModule : IModuleEngineCalls
{
    /// <summary>Set at installation.</summary>
    object? Name { get; set; }

    void Initialize(IDependencyMapper mapper);

    void ResolveModuleDependencies(IDependencyProvider provider);

    void UnInitialize(IDependencyUnmapper unmapper);
}

public interface IModuleEngineCalls
{
    void Tick();

    void OnDestroy();

    void OnApplicationPause(bool pauseStatus);
}

public abstract class CoreModule : ICoreModule
{
    public object? Name { get; set; }

    /// <summary>
    /// The three life cycle methods throw until overridden, so a module that leaves one out fails
    /// as soon as it is called. The engine calls below are optional and do nothing by default.
    /// </summary>
    public virtual void Initialize(IDependencyMapper mapper) => throw new NotImplementedException();

    public virtual void ResolveModuleDependencies(IDependencyProvider provider) => throw new NotImplementedException();

    public virtual void UnInitialize(IDependencyUnmapper unmapper) => throw new NotImplementedException();

    public virtual void Tick() { }

    public virtual void OnDestroy() { }

    public virtual void OnApplicationPause(bool pauseStatus) { }
}
