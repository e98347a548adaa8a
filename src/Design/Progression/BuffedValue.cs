using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>What the active buffs make of a value. A buff that was granted twice is in the list twice.</summary>
public static class BuffedValue
{
    public static double Of(in BuffQuery query, IReadOnlyList<BuffType> active)
    {
        var onTop = 0d;
        var addition = 0d;
        var product = 1d;
        var sum = 1d;
        for (var i = 0; i < active.Count; i++)
        {
            var buff = active[i];
            if (!AppliesTo(buff, query))
                continue;
            onTop += buff.OnTop;
            addition += buff.Addition;
            product *= buff.Dynamic ? Happiness.CostFactor(query.Site?.Happiness ?? 0) : buff.FactorMultiplication ?? 1;
            sum += buff.FactorAddition;
        }
        return onTop + (addition + query.BaseValue) * product * sum;
    }

    public static long Rounded(in BuffQuery query, IReadOnlyList<BuffType> active) =>
        (long)Math.Round(Of(query, active), MidpointRounding.AwayFromZero);

    /// <summary>
    /// A buff reaches everything below its own level, and only what it names. That of a ground has to name one.
    /// </summary>
    public static bool AppliesTo(BuffType buff, in BuffQuery query) =>
        (buff.Context == query.ContextType || buff.Context == BuffContext.Any)
        && buff.Hierarchy <= query.HierarchyType
        && (buff.HierarchyId?.Id == PlaceIn(query, buff.Hierarchy)
            || (buff.HierarchyId is null && buff.Hierarchy != BuffHierarchy.BuildingGround))
        && (buff.Target == query.TargetType || buff.Target == BuffTarget.Any)
        && (buff.TargetId is not { } target || target.Id == query.TargetId)
        && (buff.TargetGroupId is not { } group || group == query.TargetGroupId);

    static int? PlaceIn(in BuffQuery query, BuffHierarchy hierarchy) => hierarchy switch
    {
        BuffHierarchy.OrderBoard => query.OrderBoard?.Value,
        BuffHierarchy.BuildingGround => query.Site?.Ground.Value,
        BuffHierarchy.BuildingGroup => query.Site?.Building.BuildingGroupId.Value,
        BuffHierarchy.Building => query.Site?.BuildingId,
        _ => null,
    };
}
