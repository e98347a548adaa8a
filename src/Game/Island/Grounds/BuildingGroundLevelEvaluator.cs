/*
 * Sends a level-up request for a ground that meets the requirements of its next level, then
 * announces the grown ground and shows the level-up. Changes of the inventory or the connection
 * run Evaluate, which starts LevelUpAsync for each ready ground. One flag covers all grounds, so
 * one level-up runs at a time, and the Evaluate at its end picks up those turned away meanwhile.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>Lets a ground reach its next level as soon as it has the experience for that.</summary>
sealed class BuildingGroundLevelEvaluator : GameService
{
    bool levelUpInProgress;

    public async Task LevelUpAsync(Id<BuildingGroundType> ground)
    {
        if (levelUpInProgress || !CanLevelUp(ground)) return;
        levelUpInProgress = true;
        try
        {
            var request = new BuildingGroundLevelUpRequest { BuildingGroundId = ground.Value };
            var answer = await Get<INetworkService>().SendNetworkMessageAsync(request);
            // Read after the answer: the ground is an immutable record, so one fetched earlier
            // would keep its old level.
            var grown = Get<IBuildingGroundService>()[ground].Current;
            Events.SendEvent(new BuildingGroundLevelUpEvent(grown));
            await Get<ILevelUpService>().ShowIslandLevelUpAsync(ground, grown.Level, answer);
        }
        finally
        {
            // Otherwise a failed request would block later level-ups of all grounds. After a
            // failure the Evaluate below is skipped, and the next change of inventory or
            // connection tries again.
            levelUpInProgress = false;
        }

        // Experience that came meanwhile may be enough for another level, here or elsewhere.
        Evaluate();
    }

    protected override void Initialize()
    {
        Events.AddListener<InventoryChangedEvent>(_ => Evaluate());
        Get<INetworkService>().IsConnected.Watch(_ => Evaluate());
    }

    void Evaluate()
    {
        if (!Get<INetworkService>().IsConnected.Current) return;
        foreach (var type in Design.BuildingGrounds)
            if (type.Experience is not null && CanLevelUp(type.Id)) Guard.InBackground(() => LevelUpAsync(type.Id));
    }

    /// <summary>
    /// The design has to list the level right after the ground's own: at level 3 it looks for 4,
    /// and without such an entry the answer is false.
    /// </summary>
    bool CanLevelUp(Id<BuildingGroundType> id) =>
        Design.BuildingGrounds.Find(id) is not null
        && Get<IBuildingGroundService>()[id].Current is { State: GroundState.Open } ground
        && Design.IslandLevels.Where(levels => levels.BuildingGroundId == id).SelectMany(levels => levels.Levels)
            .FirstOrDefault(level => level.Level == ground.Level + 1) is { } next
        && next.Requirements.AreMet(Get<IPlayerFacts>());
}
