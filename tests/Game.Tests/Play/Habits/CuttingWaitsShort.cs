/*
 * Spends gems on one wait per call. TryAct goes from eggs to an extra mission to a mission still
 * to come, and stops at the first whose conditions hold, whether or not the attempt then works.
 * The conditions are checked outside TryByHand and the outcome inside it, by comparing the game's
 * state before and after. OpenMission and Skip do the presses that the attempts share.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Events.CruiseShip.Ui;
using Kestrel.Tidewood.Game.Events.EggHunt;
using Kestrel.Tidewood.Game.Events.SpawnPoints;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Can't wait for the next eggs, nor for the mission that follows one that was thrown away, nor for tomorrow's.
/// </summary>
sealed class CuttingWaitsShort() : Occasional(first: 14, visitsBetween: 3)
{
    /// <summary>More than a wait costs.</summary>
    const int Gems = 50;

    /// <summary>
    /// The gems are checked first, so below 50 none of the three is tried.
    /// </summary>
    protected override bool TryAct(Islander player) =>
        player.Has(player.Design.Constants.HardCurrency) >= Gems
        && (TryEggs(player) || TryOneMoreMission(player) || TryMission(player));

    static bool TryEggs(Islander player)
    {
        var hunt = player.Design.Events["eggHunt"];
        var spawns = player.Get<ISpawnSystemDefinitionService>();
        var eggs = hunt.RelatedSpawnSystemDefinition[0];
        // Kept from before the skip, as success means that the respawn time has changed.
        var next = spawns.GetSpawnDefinitionRespawnTime(eggs);
        // A time that isn't in the future leaves nothing to wait for.
        if (!player.Get<IEventService>().TryGetActiveEventByBalancingId(hunt.Id, out _) || next <= player.Timestamp)
            return false;
        player.TryByHand("egg wait", () =>
        {
            player.Open(new EggHuntDialog(hunt));
            Skip(player, player.See<EggHuntDialog>()?.Find<SkipButton>());
            return spawns.GetSpawnDefinitionRespawnTime(eggs) != next;
        });
        return true;
    }

    /// <summary>Once the day's are used up.</summary>
    static bool TryOneMoreMission(Islander player)
    {
        // Holds only between the plain limit and the limit with extras. With a limit of 3 and 2
        // extra, it goes on at 3 or 4 completed, but not at 2 or at 5.
        var cruise = player.Get<ICruiseShipService>();
        if (!player.Get<ICruiseShipTournamentService>().TryGetActiveTournamentPointDefinition(out _)
            || !player.Get<IGuildService>().IsPlayerInGuild || cruise.HasActiveMission()
            || cruise.GetCompletedMissionAmountAndMissionLimit() is var (completed, limit, extra)
                && (completed < limit || completed >= limit + extra)
            || Cruising.FindMission(player) is not { } wanted) return false;
        // Starting the mission brings up the dialog for the used-up quota, where the cost button
        // buys it. An active mission afterwards is the proof, as there was none before.
        player.TryByHand("extra mission", () =>
        {
            OpenMission(player, wanted.Id);
            player.Press("cruise.startBuy");
            player.Press(player.See<CruiseShipDailyQuotaReachedDialog>()?.Find<CostButton>());
            player.Hand.RunFor(1);
            player.LookUp();
            return cruise.HasActiveMission();
        });
        return true;
    }

    static bool TryMission(Islander player)
    {
        // Needs the right to discard missions and one that has already started, which is thrown
        // away to get a wait.
        var cruise = player.Get<ICruiseShipService>();
        if (!player.Get<ICruiseShipTournamentService>().TryGetActiveTournamentPointDefinition(out _)
            || !player.Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.DiscardCruiseTournamentMission)
            || cruise.GetPickableMissions().FirstOrDefault(mission => mission.StartTime <= player.Timestamp)
                is not { } unwanted) return false;
        player.TryByHand("cruise wait", () =>
        {
            player.Do(() => cruise.TrashMissionAsync(unwanted.Id));
            // The latest start is taken to be that of the mission which replaced the discarded
            // one.
            if (cruise.GetPickableMissions().MaxBy(mission => mission.StartTime)
                is not { Id: var id, StartTime: var start }) return false;
            OpenMission(player, id);
            Skip(player, player.See<CruiseShipMissionButtons>()?.Find<SkipButton>());
            // The mission is fetched anew by its id, and its start must have moved forward from
            // the one remembered.
            return cruise.TryGetMission(id, out var now) && now.StartTime < start;
        });
        return true;
    }

    static void OpenMission(Islander player, int id)
    {
        // The dialog opens first, then the row with this id is pressed. Cells without details
        // don't match.
        player.Open(new CruiseShipDialog());
        player.Press(player.SeeRow<CruiseShipMissionCellView>(cell => cell.Item.Details?.Mission.Id == id)
            ?.Find<PressArea>());
    }

    /// <summary>
    /// The first press asks for the skip, the second answers in the confirmation dialog, which has
    /// a skip button of its own.
    /// </summary>
    static void Skip(Islander player, SkipButton? button)
    {
        player.Press(button);
        player.Press(player.See<SkipTimerConfirmationDialog>()?.Find<SkipButton>());
        player.Hand.RunFor(1);
        player.LookUp();
    }
}
