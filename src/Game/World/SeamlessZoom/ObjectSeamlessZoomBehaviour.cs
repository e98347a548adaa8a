using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.SeamlessZoom;

/// <summary>Lets an object that is no entity's view grow, shrink or hide where it stands.</summary>
public sealed class ObjectSeamlessZoomBehaviour : ACreateDestroyEntityOnStartAndDestroyAuthoring
{
    /// <summary>What it scales or hides; its own object if none is given.</summary>
    public SceneObject RootTransform { get => field ?? Object; init; }

    /// <summary>Hides it while the mode is on, instead of scaling it.</summary>
    public bool ShouldDisableOnZoom { get; init; }

    /// <summary>With the camera all the way out.</summary>
    public float FinalZoomScale { get; init; } = 1;

    protected override void SetComponentData(Entity entity)
    {
        entity.Set(this);
        if (ShouldDisableOnZoom)
        {
            entity.Set<DisableOnZoomTag>();
            return;
        }
        var position = RootTransform.WorldPosition;
        entity.Set(new WorldScale(RootTransform.Scale))
            .Set(new SeamlessZoomInput(position, new(FinalZoomScale), position, RootTransform.Scale));
    }
}

/// <summary>Brings what the seamless zoom has done to their entities to the objects.</summary>
[RunsIn(SystemGroup.Views)]
sealed class ObjectSeamlessZoomSystem : GameSystem
{
    Query All => World.With<ObjectSeamlessZoomBehaviour>();

    protected override void OnCreated() => Require(All);

    protected override void Update(float delta)
    {
        foreach (var entity in All.With<WorldScale>().Changed<WorldScale>())
            ObjectOf(entity).Scale = entity.Get<WorldScale>().Value;
        foreach (var entity in All.With<DisabledByType>().Changed<DisabledByType>())
            ObjectOf(entity).Active = entity.Get<DisabledByType>().Value == DisabledType.None;
    }

    static SceneObject ObjectOf(Entity entity) => entity.Get<ObjectSeamlessZoomBehaviour>().RootTransform;
}
