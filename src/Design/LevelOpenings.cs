using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design;

/// <summary>What the level alone opens, for islands that are laid out instead of played.</summary>
public static class LevelOpenings
{
    public static List<Id<FeatureUnlockType>> FeaturesAt(this DesignData design, int level) =>
        [.. design.FeatureUnlocks.Where(each => IsReached(each.Requirements, level)).Select(each => each.Id)];

    /// <summary>Without those of guilds and events.</summary>
    public static IEnumerable<BuildingGroundType> GroundsAt(this DesignData design, int level)
    {
        var features = design.FeaturesAt(level);
        return design.BuildingGrounds
            .Where(ground => ground is { IsGuildOwned: false, RelatedEventId: null })
            .Where(ground => ground.IsAlwaysUnlocked || features.Exists(id => id == ground.UnlockFeatureId));
    }

    /// <summary>How many expansions may be open.</summary>
    public static int SizeAt(this BuildingGroundType ground, int level) =>
        ground.Expansion.TakeWhile(next => next.Requirements.All(each => IsReached(each, level))).Count();

    /// <summary>The levels of an everyday building that can stand on the ground, lowest first.</summary>
    public static List<BuildingType> BuildableAt(
        this DesignData design, BuildingGroupType kind, BuildingGroundType ground, int level) =>
    [
        .. design.Levels.Of(kind.Id).TakeWhile(type =>
            type is { IsGuildBuilding: false, IsPremium: false, IsPrize: false, RelatedEvent: null }
            && (type.IslandTypeId is { } island ? island == ground.Id : ground.IsAlwaysUnlocked)
            && IsReached(type.ConstructionStates.Requirements, level)),
    ];

    static bool IsReached(Requirements? requirements, int level) => (requirements?.MinPlayerLevel ?? 0) <= level;
}
