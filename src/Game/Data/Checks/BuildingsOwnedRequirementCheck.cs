using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Whether the player may own one more building of a group. Stored ones count.</summary>
public readonly struct BuildingsOwnedRequirementCheck(Toolbox tools, Id<BuildingGroupType> group)
{
    bool SkipsStored { get; init; }

    /// <summary>For placing a stored building, which the player owns already: there is no limit then.</summary>
    public BuildingsOwnedRequirementCheck WithoutCheckingStoredBuildings() => this with { SkipsStored = true };

    public RequirementStatus Check(out bool hasBuildingsInStorage)
    {
        hasBuildingsInStorage = false;
        var design = tools.Get<IBalancingDataService>().Current;
        if (SkipsStored || design.BuildingGroups.Find(group) is not { } type) return RequirementStatus.RequirementsMet;

        var player = tools.Get<IPlayerFacts>();
        var stored = design.Levels.Of(group)
            .Sum(level => player.GetAmount(level.Item) + player.GetAmount(level.StoredItem));
        hasBuildingsInStorage = stored > 0;
        var owned = stored + tools.Get<IBuildingFacts>().GetAmountOfConstructedBuildings(group);
        return RequirementStatuses.From(type.GetMaxAmount(player.Level) is not { } limit || owned < limit);
    }
}
