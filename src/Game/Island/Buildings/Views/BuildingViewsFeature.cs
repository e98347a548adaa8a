/*
 * Registers what buildings need to be seen and heard: the view template, a service that makes
 * templates from models, and the systems. The systems then find their entities through queries,
 * and the template names set by BuildingViewSystem lead to the templates registered here.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Taps;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>How buildings look, move and sound, and the signs over them.</summary>
sealed class BuildingViewsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.View(BuildingView.Template, () => new BuildingView());
        game.Service(new ModelViews());
        // When created, it looks up SceneObjectSpawnSystem, which must be present by then.
        game.System<BuildingViewSystem>();
        game.System<BuildingScaffoldingSystem>();
        game.System<ManuallyUpdateTimelineSystem>();
        game.System<AnimationTimelineBridgeSystem>();
        game.System<AnimationTimelineBridgeForceProgressSystem>();
        game.System<AnimationTimelineBridgeObjectSpawnerSystem>();
        game.System<PlayAudioOnBuildingStateChangeSystem>();
        game.System<HandleAudioOnInteractableObjectSelectedSystem>();
        game.System<PlayCallToActionAnimationSystem>();
        game.System<BuildingSignSystem>();
        game.System<DisplayTimeSystem>();
        game.System<WorldSignSystem>();
    }

    /// <summary>Makes a view of each product and placeholder model, whichever feature has brought it.</summary>
    sealed class ModelViews : GameService
    {
        protected override void Initialize()
        {
            // The part before the first slash decides: "product/crate" gets a template,
            // "effect/smoke" does not. The keys are read once, so a model must be in the library
            // before this runs.
            foreach (var key in Get<ModelLibrary>().Keys.Where(key => key.Split('/')[0] is "product" or "placeholder"))
                Get<Templates>().Register(key, () => new ModelObject { Key = key });
        }
    }
}
