/*
 * Wires the event island into the game. AddTo registers the service, the conditions and the three
 * systems, then the fog, a login step that fills the slot, and for each island its view, HUD,
 * gallery scene and camera focus. The views hand their fog or lock to the entity as a component,
 * and through these the systems set the countdown and move the lock.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.Overview;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Localization;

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
        // DefinitionOf gives null for events of another kind or without a known ground; OfType
        // drops these.
        var islands = design.Events.Select(type => MysteryIslandService.DefinitionOf(design, type))
            .OfType<MysteryIslandDefinition>().ToList();
        // The fog below takes the first island's ground, so it needs at least one.
        if (islands.Count == 0) return;
        // One fog serves all the islands, shaped by the first one's ground whichever comes next.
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
        // The key comes from ViewOf, as it does when MysteryIslandEntities creates the island; a
        // different key here would leave that entity without its view.
        game.View(MysteryIslandEntities.ViewOf(ground), () => CreateIsland(game, ground));
        game.IslandHud(
            ground.Id, () => CreateHud(game, island), () => conditions.MysteryIslandViewIsUnlockedCondition(ground.Id));
        // The event must run before the HUD is made, as the prizes button does nothing without it.
        // RunEventAsync returns a run that is already active or asks the server for a new one.
        game.Scene($"events/{ground.Name}-level", async () =>
        {
            await game.RunEventAsync(island.Event.Id);
            return CreateHud(game, island);
        });

        // Only from the first login on: the game shall begin with a view of the home island.
        var focus = game.Stage.Root.Add(
            new FocusOnEventStart(island.Event) { Position = ground.Layout.GetCenterPosition(), Active = false });
        // The assignment is the actual work; its value merely fills the task.
        game.AfterLogin("MysteryIsland", () => Task.FromResult(focus.Active = true));
    }

    /// <summary>The island's level and its prizes, and how long it stays.</summary>
    static Row CreateHud(GameSetup game, MysteryIslandDefinition island)
    {
        var aside = new Column { Spacing = 9, AlignY = Align.End };
        // An event without a ladder gets no prizes button. The click asks anew whether the event
        // runs, and does nothing if it has ended.
        if (game.Get<IBalancingDataService>().Current.LadderOf(island.Event.Id) is { } ladder)
            aside.Add(new Button
            {
                Icon = "gift", Label = new Localizer("ladder.prizes"), Colors = Palette.Violet,
                ActionAsync = () => game.Get<IEventService>().IsRunning(island.Event.Id)
                    ? ThresholdEventDialogs.OpenAsync(game.Stage.Tools, ladder)
                    : Task.CompletedTask,
            });
        aside.Add(new EventByTypeTimerDisplay(island.Event.Kind) { AlignX = Align.Center });
        var level = new IslandLevelDisplay(island.BuildingGround) { AlignY = Align.End };
        return new() { Spacing = 18, Children = [level, aside] };
    }

    static FogBank CreateFog(BuildingGroundType ground)
    {
        var fog = new FogBank(ground);
        // Puts the fog on its entity as the component by which the two timer systems find it and
        // set LiftsAt.
        fog.Add(new ComponentRegister<MysteryIslandFog>(new(fog)));
        return fog;
    }

    static SceneObject CreateIsland(GameSetup game, BuildingGroundType ground)
    {
        var island = new SceneObject();
        // Without its unlock feature in the design, the island gets no lock and stays a bare
        // object.
        if (game.Options.Design.FeatureUnlocks.Find(ground.UnlockFeatureId) is not { } feature) return island;
        var handler = island.Add(new IslandUnlockHandler(feature, ground)
        {
            Position = IslandUnlockHandler.LockOffset,
            ZoomTargetOffset = -IslandUnlockHandler.LockOffset,
            ShouldBeInteractable = true,
            Active = false, // A lock made while views are being spawned would get none.
        });
        // Puts the handler on the entity, where UpdateMysteryIslandUnlockHandlerSystem finds it,
        // activates it and keeps its position up to date. Without this the lock would stay
        // inactive.
        island.Add(new IslandUnlockHandlerDataSetter(handler));
        return island;
    }
}
