using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Lead out to sea, and to those who buy and build there.</summary>
static class FishingHints
{
    const double SecondsToBoard = .5;

    /// <summary>A fish may swim so far towards the ship until the player has cast.</summary>
    const float Margin = 1;

    public static void AddTo(GameSetup game)
    {
        game.QuestGuidance(Hint.Called("fishing", hint => hint.ShowFishAsync(new(hint.TargetId))));
        game.QuestGuidance(Hint.Called("fishMarket", hint => hint.ShowFishMarketAsync()));
        game.QuestGuidance(Hint.Called("boatyard", hint =>
            hint.ShowPlaceAsync(FeatureUnlockType.Boatyard, hint.World.With<FishingBoatyardTag>())));
    }

    extension(GuidanceController hint)
    {
        public Task<bool> ShowFishMarketAsync() =>
            hint.ShowPlaceAsync(FeatureUnlockType.Fishing, hint.World.With<FishingMarketShipTag>());

        /// <summary>First to the ship, then to a shadow in the water from which the fish may come.</summary>
        /// <param name="fish">0 = any.</param>
        async Task<bool> ShowFishAsync(Id<FishableType> fish)
        {
            if (!IsAtSea() && !await hint.ShowPlaceAsync(FeatureUnlockType.Fishing, hint.World.With<FishingShipTag>()))
                return false;
            await hint.DelayAsync(SecondsToBoard);
            if (!IsAtSea()) return false;

            var slots = hint.Get<IFishingService>().FishingSlots.Current;
            var containers = hint.Design.FishableContainers;
            var wanted = slots.Where(slot => fish.Value == 0
                    || containers.Find(new(slot.FishableContainerId))?.Holds(fish) == true)
                .Select(slot => new FishServerId(slot.FishServerId)).ToHashSet();
            var ship = hint.World.FishingShip;
            var nearest = hint.World.With<FishTag>().With<WorldPosition>()
                .Where(each => wanted.Contains(each.Get<FishServerId>()))
                .MinBy(each =>
                {
                    // One that is too near for a cast comes last.
                    var distance = Vector3.Distance(each.Get<WorldPosition>().Value, ship.Get<WorldPosition>().Value);
                    return (distance < ship.Get<MinCastingDistance>().Value + Margin, distance);
                });
            return nearest.Exists ? await hint.ShowThingAsync(nearest) : hint.Tell("hints.noFish");

            bool IsAtSea() => hint.GameStateCondition(IFishingService.Modes, FlagCheckType.IsAnySet);
        }
    }
}
