using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Scenery;

public readonly record struct CruiseShipTag;

public readonly record struct CruiseShipTournamentBuildingTag;

/// <summary>The ship, and the landing at which it moors, with the tournament's kiosk.</summary>
static class CruiseShipSystemGroup
{
    public static void AddTo(GameSetup game)
    {
        game.View(CruiseShipModels.Ship, () => new CruiseShipView());
        game.View(CruiseShipModels.Landing, () => new CruiseShipLandingView());
        game.WhenComplete(() => game.Get<Engine.Entities.World>()
            .CreateOnSlot(CruiseShipModels.Landing, WorldSlotType.CruiseTournament, seamlessZoomScale: 1)
            .Set<CruiseShipTournamentBuildingTag>().Set<IgnoreSelectionByTapTag>());
        game.System<SpawnCruiseShipSystem>();
        game.System<HandleCruiseShipInteractabilitySystem>();
        game.System<HandleCruiseShipTapSystem>();
        game.System<HandleCruiseShipTournamentBuildingTapSystem>();
    }
}

sealed class SpawnCruiseShipSystem : GameSystem
{
    protected override void Update(float delta)
    {
        IsOn = false;
        var cruise = Get<ICruiseShipService>();
        if (World.With<CruiseShipTag>().IsEmpty)
            World.CreateOnSlot(cruise.CruiseShipReference, cruise.CruiseShipWorldSlotId, seamlessZoomScale: 1)
                .Set<CruiseShipTag>().Set<IgnoreSelectionByTapTag>();
    }
}

/// <summary>The ship lies at the landing, and can be tapped, for a guild's members while the cruise runs.</summary>
sealed class HandleCruiseShipInteractabilitySystem : GameSystem
{
    bool ranOnce;

    Query Ships => World.With<CruiseShipTag>().With<SpawnedView>();

    protected override void OnCreated()
    {
        Require(Ships);
        Stage.Events.AddListener<EventStartedEvent>(started => OnEventChanged(started.EventParam));
        Stage.Events.AddListener<EventEndedEvent>(ended => OnEventChanged(ended.EventParam));
        Stage.Events.AddListener<GuildUpdatedEvent>(_ => IsOn = true);
    }

    protected override void Update(float delta)
    {
        var ship = Ships.First();
        var isWanted = Get<ICruiseShipService>().IsCruiseShipEventActive && Get<IGuildService>().IsPlayerInGuild;
        if (isWanted == ship.Has<IgnoreInteractionTag>())
        {
            if (isWanted) ship.Remove<IgnoreInteractionTag>();
            else ship.Set<IgnoreInteractionTag>();
            var isAnimated = ranOnce && Get<IInitializationStateService>().IsGameReady;
            CruiseShipView.Of(ship).Sail(isArriving: isWanted, isAnimated);
        }
        ranOnce = true;
        IsOn = false;
    }

    void OnEventChanged(EventParam run) =>
        IsOn |= run.BalancingId == Get<ICruiseShipService>().CruiseShipTournamentEventBalancingAsset.Id.Value;
}

/// <summary>Outsiders get no answer, and newcomers are told how long they have to wait.</summary>
abstract class ACruiseShipTapSystem<TTag> : ATournamentBuildingTapSystem<TTag> where TTag : struct
{
    protected override void OnCreated()
    {
        base.OnCreated();
        Require<TidewoodFlagNoneTag>();
    }

    protected override async Task HandleTapAsync()
    {
        var guild = Get<IGuildService>();
        if (guild.IsPlayerInGuild && !await CheckProbationAsync(guild)) await OpenAsync();
    }

    /// <summary>True for a newcomer, who is told how long it will last.</summary>
    async Task<bool> CheckProbationAsync(IGuildService guild)
    {
        var probation = Get<IGuildMemberManagement>()
            .GetRemainingProbationTimeInSeconds(Get<IPlayerService>().PlayerId.Current);
        if (probation < 1) return false;
        await SayAsync(CreateText(guild.UnlockAfterProbationLocaKey, CreateDurationTicking(probation)));
        return true;
    }

    protected abstract Task OpenAsync();
}

sealed class HandleCruiseShipTapSystem : ACruiseShipTapSystem<CruiseShipTag>
{
    protected override Task HandleTapAsync() =>
        Get<ICruiseShipService>().IsCruiseShipEventActive ? base.HandleTapAsync() : Task.CompletedTask;

    protected override Task OpenAsync() => Get<ICruiseShipService>().OpenCruiseShipMissionDialogAsync();
}

sealed class HandleCruiseShipTournamentBuildingTapSystem : ACruiseShipTapSystem<CruiseShipTournamentBuildingTag>
{
    /// <summary>The landing is always there, so it tells outsiders what it is for.</summary>
    protected override Task HandleTapAsync() => Get<IGuildService>().IsPlayerInGuild
        ? base.HandleTapAsync()
        : SayAsync(CreateText("cruise.landing"));

    protected override Task OpenAsync() => Get<ICruiseShipTournamentService>().OpenTournamentDialogAsync();
}
