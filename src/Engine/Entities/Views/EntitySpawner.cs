/*
 * Lets a scene object create entities by itself, at its start, after a delay or on request, by
 * driving the spawn definition that sits beside it.
 */
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>Spawns the definition on its object without a parent, and despawns it when it is destroyed.</summary>
public sealed class EntitySpawner : Component
{
    public bool SpawnAutomaticallyOnStart { get; init; } = true;

    public bool DelayAutomaticSpawn { get; init; }

    /// <summary>Seconds.</summary>
    public float AutomaticSpawnDelay { get; init; } = .15f;

    /// <summary>
    /// Looked up on first use and then kept. First throws if the object has no definition.
    /// </summary>
    AEntitySpawnDefinitionInterface SpawnDefinition =>
        field ??= Object.Components.OfType<AEntitySpawnDefinitionInterface>().First();

    /// <summary>
    /// Does nothing while the definition's entities exist, so a manual call before the delayed one
    /// causes no duplicates.
    /// </summary>
    public void CreateEntity() => SpawnDefinition.TrySpawn(Get<World>());

    public void DestroyEntity() => SpawnDefinition.DeSpawn();

    protected override void OnStarted()
    {
        if (!SpawnAutomaticallyOnStart) return;
        if (DelayAutomaticSpawn) InBackground(CreateLaterAsync);
        else CreateEntity();
    }

    protected override void OnDestroyed() => DestroyEntity();

    async Task CreateLaterAsync()
    {
        // The wait is bound to the object's life, so that nothing is spawned for a destroyed
        // spawner.
        await Stage.Loop.Delay(AutomaticSpawnDelay, UntilDestroyed);
        CreateEntity();
    }
}
