/*
 * Provokes the refusal that comes when no builder is free. TryAct first makes sure that the
 * builders stay busy for a while, then picks a building that could otherwise be upgraded, and
 * presses upgrade to see whether the dialog about the limit appears.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Builders;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Wants to raise another building while all builders are at work, and is told who is done first.</summary>
sealed class AskingTooMuch() : Occasional(first: 5, visitsBetween: 8)
{
    /// <summary>Seconds. Somebody who is done sooner would start the building instead.</summary>
    const int Moment = 10;

    protected override bool TryAct(Islander player)
    {
        var home = player.Design.BuildingGrounds[0];
        var builders = player.Get<BuildersService>();
        // The first site is looked at only when no builder is free. At timestamp 1000 an end at
        // 1009 is too soon, and one at 1010 will do.
        if (builders.IsAnyFree(home.BuildingSlots) || builders.Sites(home.BuildingSlots).First().Get<TimerData>()
            .EndTimestamp < player.Timestamp + Moment) return false;
        var building = player.Buildings.FirstOrDefault(building => building.IsIn(BuildingState.Idle)
            && building.Get<Building>().Type is var type && type.IslandTypeId == home.Id
            && player.Design.Levels.After(type) is { ConstructionStates: { Costs.Count: > 0 } next }
            && next.Requirements.AreMet(player.Get<IPlayerFacts>()));
        // FirstOrDefault gives an entity that doesn't exist when no building fits, hence the check
        // before anything is pressed.
        return building.Exists && player.TryByHand("busy builders", () =>
        {
            Upgrading.PressUpgrade(player, building);
            var isTold = player.See<ConstructionLimitReachedDialog>() is not null;
            player.LookUp();
            return isTold;
        });
    }
}
