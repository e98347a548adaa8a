using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Events.MysteryIsland;

/// <summary>The island that only comes out of the fog while its event runs.</summary>
sealed class MysteryIslandFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var service = game.Service(new MysteryIslandService());
        var conditions = game.Service(new MysteryIslandConditions(game.Stage.Tools, game.Stage.Events));
        game.System<MysteryIslandDisableTimerSystem>();
        game.System<MysteryIslandSetTimerSystem>();
        game.System<UpdateMysteryIslandUnlockHandlerSystem>();

        var design = game.Options.Design;
        var islands = design.Events.Select(type => MysteryIslandService.DefinitionOf(design, type))
            .OfType<MysteryIslandDefinition>().ToList();
        if (islands.Count == 0) return;
        game.View(MysteryIslandEntities.FogView, () => CreateFog(islands[0].BuildingGround));
        game.AtLogin("loading.events", () =>
        {
            service.InitialIslandViewSetup();
            return Task.CompletedTask;
        });
        foreach (var island in islands) AddIsland(game, island, conditions);
    }

    static void AddIsland(GameSetup game, MysteryIslandDefinition island, MysteryIslandConditions conditions)
    {
        var ground = island.BuildingGround;
        game.View(MysteryIslandEntities.ViewOf(ground), () => CreateIsland(game, ground));
        game.HudOverlay(() =>
        {
            // Below the top bar, which has no room for a second level.
            var level = new IslandLevelDisplay(ground)
            {
                AlignX = Align.Center, AlignY = Align.Start, Margin = new(0, 132, 0, 0),
            };
            conditions.MysteryIslandViewIsUnlockedCondition(ground.Id).Watch(isInView => level.Active = isInView);
            return level;
        });
        game.Scene($"events/{ground.Name}-level", () => new IslandLevelDisplay(ground) { Align = Align.Center });

        // Only from the first login on: the game shall begin with a view of the home island.
        var focus = game.Stage.Root.Add(
            new FocusOnEventStart(island.Event) { Position = ground.Layout.GetCenterPosition(), Active = false });
        game.AfterLogin(() => Task.FromResult(focus.Active = true));
    }

    static FogBank CreateFog(BuildingGroundType ground)
    {
        var fog = new FogBank(ground);
        fog.Add(new ComponentRegister<MysteryIslandFog>(new(fog)));
        return fog;
    }

    static SceneObject CreateIsland(GameSetup game, BuildingGroundType ground)
    {
        var island = new SceneObject();
        if (game.Options.Design.FeatureUnlocks.Find(ground.UnlockFeatureId) is not { } feature) return island;
        var handler = island.Add(new IslandUnlockHandler(feature, ground)
        {
            Position = IslandUnlockHandler.LockOffset,
            ZoomTargetOffset = -IslandUnlockHandler.LockOffset,
            ShouldBeInteractable = true,
            Active = false, // A lock made while views are being spawned would get none.
        });
        island.Add(new IslandUnlockHandlerDataSetter(handler));
        return island;
    }
}
