/*
 * Looks a feature up in the design data and tests its requirements against the player; an unknown
 * feature does not pass.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Whether a feature may be unlocked.</summary>
public readonly struct FeatureRequirementsCheck(Toolbox tools, Id<FeatureUnlockType> feature) : IRequirementCheck
{
    public RequirementStatus Check() => RequirementStatuses.From(
        tools.Get<IBalancingDataService>().Current.FeatureUnlocks.Find(feature) is { } type
        && type.Requirements.AreMet(tools.Get<IPlayerFacts>()));

    /// <summary>
    /// Nothing is awaited and no dialog opens, so Check gives the same answer directly.
    /// </summary>
    public Task<RequirementStatus> CheckAsync() => Task.FromResult(Check());
}
