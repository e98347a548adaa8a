using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Conditions;

/// <summary>Spawns one of two templates by a condition, and removes it again.</summary>
public sealed class SpawnOnCondition(IValue<bool> whenToSpawn) : ConditionComponent(whenToSpawn)
{
    (string Template, SceneObject Instance)? spawned;

    /// <summary>A key of <see cref="Templates"/>; null spawns nothing.</summary>
    public string? WhenTrue { get; init; }

    /// <inheritdoc cref="WhenTrue"/>
    public string? WhenFalse { get; init; }

    /// <summary>The parent of the instance; by default the component's own object.</summary>
    public SceneObject? TargetWhereToSpawn { get; init; }

    /// <summary>Keeps the instance when the condition turns to an answer that spawns nothing.</summary>
    public bool ShouldKeepOnceSpawned { get; init; }

    /// <summary>A pooled instance goes back while the component is disabled; any other stays.</summary>
    public bool ShouldUsePooling { get; init; }

    public SceneObject? Instance => spawned?.Instance;

    protected override void RunActions(bool isConditionTrue)
    {
        var template = isConditionTrue ? WhenTrue : WhenFalse;
        if (template == spawned?.Template || template is null && ShouldKeepOnceSpawned) return;
        TryRecycleSpawnedInstance();
        if (template is not null) Guard.Run(this, template, static (self, key) => self.Spawn(key));
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (ShouldUsePooling && !Stage.Loop.IsQuitting) TryRecycleSpawnedInstance();
    }

    /// <summary>The instance may lie below another object, which lives on.</summary>
    protected override void OnDestroyed()
    {
        if (!Stage.Loop.IsQuitting) TryRecycleSpawnedInstance();
    }

    void Spawn(string template)
    {
        var parent = TargetWhereToSpawn ?? Object;
        spawned = (template, ShouldUsePooling
            ? Get<IPoolingService>().GetOrCreateObject(template, parent)
            : parent.Add(Get<Templates>().Create(template)));
    }

    void TryRecycleSpawnedInstance()
    {
        if (spawned is not var (template, instance)) return;
        spawned = null;
        if (ShouldUsePooling) Get<IPoolingService>().ReturnToPool(template, instance);
        else instance.Destroy();
    }
}
