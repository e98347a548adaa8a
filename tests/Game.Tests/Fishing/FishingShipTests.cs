using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Ground;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class FishingShipTests : IDisposable
{
    readonly TestIsland island = new(sample: 4);

    public FishingShipTests()
    {
        island.Player.Until(() => Ship.Has<FishingShipEffectsContainer>());
        island.Get<IFishingService>().StartFishing();
        island.Player.RunFor(3);
    }

    Engine.Entities.World World => island.Get<Engine.Entities.World>();

    Entity Ship => World.FishingShip;

    bool HasWake => Ship.Get<FishingShipEffectsContainer>().MovementParticleSystems[0].IsEmitting;

    public void Dispose() => island.Dispose();

    [Fact]
    public void It_sails_to_a_click_with_a_wake_and_a_click_on_it_gets_the_rod_out()
    {
        var marker = World.With<FishingShipMovementMarkerTag>().Only!.Value;
        var indicator = Ship.Get<DataSyncReceivers>()[0].ReceiverEntity;
        var target = Ship.Place + new Vector3(-1, 0, 7);

        ClickOn(target);
        island.Player.RunFor(.3);
        Assert.Equal((true, true, false), (HasWake, IsShown(marker), IsShown(indicator)));
        Assert.InRange(Vector3.Distance(target, marker.Place), 0, .2f);

        island.Player.Until(Ship.Has<FishingShipStandingTag>, limit: 6);
        island.Player.RunFor(.1);
        Assert.Equal((false, false, true), (HasWake, IsShown(marker), IsShown(indicator)));
        Assert.InRange(Vector3.Distance(target, Ship.Place), 0, 2);

        ClickOn(Ship.Place);
        island.Player.Until(() => island.Get<ITidewoodGlobalsService>().ActiveFlags == TidewoodFlag.Casting, limit: 1);
    }

    [Fact]
    public void Somebody_on_land_who_is_called_from_the_boat_is_out_of_earshot()
    {
        var figure = World.With<NpcSpawnedWorldCharacter>()
            .Select(npc => npc.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity).First(figure => figure is not null);
        island.LookAndTap(figure!.Value);
        Assert.Contains("earshot", island.Player.Find<FloatingText>()!.Text.Text);
    }

    [Fact]
    public void It_stops_before_the_land_and_can_leave_again()
    {
        var sea = island.Get<ISeaService>();
        var start = Ship.Place;

        ClickOn(start + new Vector3(-9, 0, -7));
        island.Player.RunFor(.3);
        island.Player.Until(Ship.Has<FishingShipStandingTag>, limit: 10);
        Assert.InRange(sea.DistanceToShore(Ship.Place), .7f, 2.5f);

        ClickOn(start + new Vector3(-3, 0, 3));
        island.Player.Until(() => sea.DistanceToShore(Ship.Place) > 4, limit: 10);
    }

    [Fact]
    public void The_boatyard_is_active_once_the_ship_has_come_near()
    {
        var boatyard = World.With<FishingBoatyardTag>().Only!.Value;
        var indicator = boatyard.Get<DataSyncReceivers>()[0].ReceiverEntity;
        Assert.Equal((false, false), (boatyard.Has<FishingInteractableObjectActiveTag>(), IsShown(indicator)));

        var shore = boatyard.Place with { Y = Ship.Place.Y };
        Ship.Set(new WorldPosition(shore + new Vector3(0, 0, 10))).Set(new MovementDestination(shore));
        island.Player.Until(boatyard.Has<FishingInteractableObjectActiveTag>, limit: 8);

        Assert.True(IsShown(indicator));
    }

    [Fact]
    public void A_double_click_on_it_at_the_island_only_puts_to_sea()
    {
        island.Get<IFishingService>().StopFishing();
        island.Get<IGameCamera>().Place(Ship.Place with { Y = 0 });
        island.Player.RunFor(2);
        island.Player.DoubleClickAt(island.Get<WorldCamera>().ToWindow(Ship.Place).Point);
        island.Player.RunFor(2);
        Assert.Equal(TidewoodFlag.Fishing, island.Get<ITidewoodGlobalsService>().ActiveFlags);
    }

    [Fact]
    public void Leaving_the_fishing_mode_ends_its_journey()
    {
        ClickOn(Ship.Place + new Vector3(-1, 0, 8));
        island.Player.RunFor(.3);
        island.Get<IFishingService>().StartCasting();
        island.Player.RunFor(.1);

        Assert.False(Ship.Has<MovementDestination>());
        Assert.Equal(Vector3.Zero, Ship.Get<DesiredMovementVector>().Value);
    }

    [Fact]
    public void A_ship_left_far_out_has_a_badge_that_leads_to_it()
    {
        var badge = Ship.Get<OffScreenIndicator>();
        island.Get<IFishingService>().StopFishing();
        island.Player.RunFor(2);
        Assert.True(badge.IsDisabled);

        Ship.Set(new WorldPosition(Ship.Place with { X = 160, Z = 140 }));
        island.Player.RunFor(1);
        island.Player.Click(badge.Button);
        island.Player.RunFor(5);
        ClickOn(Ship.Place + Vector3.UnitY);

        island.Player.Until(() => island.Get<ITidewoodGlobalsService>().ActiveFlags == TidewoodFlag.Fishing, limit: 1);
    }

    [Fact]
    public void The_end_of_fishing_shows_the_village_and_build_leads_back_there_too()
    {
        var modes = island.Get<ITidewoodGlobalsService>();
        Ship.Set(new WorldPosition(Ship.Place with { X = 40, Z = 95 }));
        island.Player.Until(() => modes.ActiveIslandViewId == 0);
        island.Get<IFishingService>().StopFishing();
        island.Player.Until(() => modes.ActiveIslandViewId != 0, limit: 5);

        island.Get<IGameCamera>().Place(Ship.Place);
        island.Player.Until(() => modes.ActiveIslandViewId == 0);
        island.Player.Click(island.Player.Wait<BuildButton>());

        island.Player.Wait<ConstructionTabsContent>();
        Assert.NotEqual(0, modes.ActiveIslandViewId);
    }

    static bool IsShown(Entity entity) => entity.Get<DisabledByType>().Value == DisabledType.None;

    void ClickOn(Vector3 place) => island.Player.ClickAt(island.Get<WorldCamera>().ToWindow(place).Point);
}
