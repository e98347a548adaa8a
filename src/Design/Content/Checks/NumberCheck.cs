/*
 * Finds negative numbers by reflection, so a new property is tested without being named here. Run
 * reads each public property of each object in report.Places, HasNegative judges the value by its
 * type, and MayBeNegative holds the exceptions. A new property for which a minus makes sense needs
 * an entry there, or it will be reported.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Times, prices and amounts are never negative.</summary>
static class NumberCheck
{
    /// <summary>Here a minus has a meaning.</summary>
    static readonly HashSet<(Type, string)> MayBeNegative =
    [
        (typeof(BuffType), nameof(BuffType.Addition)),
        (typeof(BuffType), nameof(BuffType.FactorAddition)),
        (typeof(BuffType), nameof(BuffType.OnTop)),
        (typeof(BuildingGroupType), nameof(BuildingGroupType.SeamlessZoomPriority)),
        (typeof(MaxAmount), nameof(MaxAmount.Amount)),
        (typeof(BuildingEffects), nameof(BuildingEffects.EffectResources)),
        (typeof(BuildingGroundImmutableData), nameof(BuildingGroundImmutableData.OriginPosition)),
        (typeof(BuildingGroundImmutableData), nameof(BuildingGroundImmutableData.OriginRotation)),
        (typeof(OutskirtBuildingSlotImmutableData), nameof(OutskirtBuildingSlotImmutableData.Position)),
        (typeof(OutskirtBuildingSlotImmutableData), nameof(OutskirtBuildingSlotImmutableData.Rotation)),
        (typeof(StoryQuestType), nameof(StoryQuestType.OccupationPriorityOffset)),
    ];

    public static void Run(DesignData design, ContentReport report)
    {
        // Getters that compute their value run here as well. The exceptions are looked up by the
        // exact runtime type, so an entry for a base type doesn't cover a type derived from it.
        foreach (var part in report.Places.Objects)
            foreach (var property in part.GetType().GetProperties())
                report.If(
                    HasNegative(property.GetValue(part)) && !MayBeNegative.Contains((part.GetType(), property.Name)),
                    part, property.Name, "this can't be negative");
    }

    /// <summary>
    /// A nullable number arrives as a plain one or as null, and null passes. Types without a case
    /// pass too, so a new kind of amount needs its own line to be tested.
    /// </summary>
    static bool HasNegative(object? value) => value switch
    {
        int number => number < 0,
        long number => number < 0,
        double number => number < 0,
        ItemTransaction amount => amount.Amount < 0,
        IReadOnlyList<int> numbers => numbers.Any(number => number < 0),
        IReadOnlyList<ItemTransaction> amounts => amounts.Any(amount => amount.Amount < 0),
        IReadOnlyList<ItemRate> rates => rates.Any(rate => rate.Amount < 0),
        _ => false,
    };
}
