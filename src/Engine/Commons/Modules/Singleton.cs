using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Engine.Commons.Logging;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Commons.Modules;

/// <summary>A component that a stage has one of. It is found or created when it is first asked for.</summary>
public abstract class Singleton<T> : Component, IDisposable where T : Singleton<T>, new()
{
    static readonly ICoreLogger SingletonLogger = CoreLoggerFactory.GetLogger("Core.Singleton");

    // By the stage's root, which views with a time of their own share: one process may run several games.
    static readonly ConditionalWeakTable<SceneObject, Slot> Slots = [];

    bool manualDestroy;

    /// <summary>Null once it was destroyed in any other way than by <see cref="Dispose"/>.</summary>
    public static T? Instance(Stage stage)
    {
        var slot = Slots.GetOrCreateValue(stage.Root);
        if (slot.ApplicationIsQuitting)
        {
            SingletonLogger.Warn(
                $"[Singleton] Instance '{typeof(T)}' already destroyed on application quit. "
                + "Won't create again - returning null.");
            return null;
        }
        lock (slot) return slot.Instance is { IsDestroyed: false } ? slot.Instance : slot.Instance = FindOrAdd(stage);
    }

    /// <summary>Destroys it in such a way that a new one can be created.</summary>
    public virtual void Dispose()
    {
        SingletonLogger.Warn("Modularity Singleton is going to be destroyed but is possible to recreate it afterwards");
        manualDestroy = true;
        Object.Destroy();
    }

    protected override void OnDestroyed()
    {
        SingletonLogger.Debug($"OnDestroy Was Called (Singleton base class of ){typeof(T)}");
        if (manualDestroy)
            SingletonLogger.Debug("Singleton was destroyed on purpose, a new instance will be possible afterwards");
        else
            Slots.GetOrCreateValue(Stage.Root).ApplicationIsQuitting = true;
    }

    static T FindOrAdd(Stage stage)
    {
        switch (stage.Root.All<T>().ToList())
        {
            case []:
                SingletonLogger.Debug($"[Singleton] An instance of {typeof(T)} was needed and has been created.");
                return stage.Root.Add(new SceneObject { Name = $"(singleton) {typeof(T)}" }).Add(new T());
            case [var only]:
                SingletonLogger.Debug($"[Singleton] Using instance already created: {only.Object.Name}");
                return only;
            case var several:
                SingletonLogger.Error(
                    "[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
                    + "Reopening the scene might fix it.");
                return several[0];
        }
    }

    sealed class Slot
    {
        public T? Instance { get; set; }

        public bool ApplicationIsQuitting { get; set; }
    }
}
