/*
 * Checks whether a building takes more islanders than are free and, if so, leads to a home that
 * provides them. It tries a home in progress, then a new one, then the upgrade of a standing one,
 * and the first that fits is announced and shown. ShowCardAsync awaits a task it gets from here
 * and builds on only when it gets null.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using static Kestrel.Tidewood.Game.Island.Buildings.BuildingState;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Lead to a home where a building takes more islanders than are free.</summary>
static class HomeHints
{
    extension(GuidanceController hint)
    {
        /// <summary>To one that is coming, can be built or can grow. Null if none can, or if enough are free.</summary>
        public Task<bool>? ShowHomeForAsync(BuildingEffects effects)
        {
            // Islanders taken are negative amounts; an effect of -5 becomes a price of 5.
            var taken = effects.EffectResources.Where(effect => effect.Amount < 0).Select(effect => -effect);
            if (taken.MissingToPay(hint.Design, hint.Get<IPlayerFacts>()) is not [{ Item: var people }, ..])
                return null;

            // The lowest level comes first, so the smallest home that can grow is the one chosen
            // below.
            var standing = hint.Buildings.Where(building => IsHome(building.Get<Building>().Type))
                .OrderBy(home => home.Get<Building>().Type.BuildingLevel).ToList();
            if (standing.Find(home => home.IsIn(ConstructionOrUpgradeFinishedOrNot)) is { Exists: true } coming)
            {
                hint.Tell("hints.homeComing");
                return hint.ShowThingAsync(coming);
            }
            if (hint.Design.Buildings.FirstOrDefault(home => home.BuildingLevel == 1 && IsHome(home) && CanBuild(home)
                && hint.Get<IRequirementService>().Buildings.OwnedRequirementCheck(home.BuildingGroupId)
                    .Check(out _).IsMet()) is { } next)
            {
                hint.Tell("hints.homeFirst");
                return hint.ShowCardAsync(next.BuildingGroupId);
            }
            // A home without a next level is skipped.
            if (standing.Find(home => hint.Design.Levels.After(home.Get<Building>().Type) is { } larger
                && CanBuild(larger)) is { Exists: true } growing)
            {
                hint.Tell("hints.homeGrows");
                return hint.ShowUpgradeAsync(growing);
            }
            return null;

            // What counts as a home depends on the missing resource: any building whose finished
            // states provide it.
            bool IsHome(BuildingType type) => type.FinishStates.Effects.EffectResources
                .Any(effect => effect.Item == people && effect.Amount > 0);

            bool CanBuild(BuildingType type) => !type.IsPremium && hint.FindBuildingUnlockStatusAction(type);
        }
    }
}
