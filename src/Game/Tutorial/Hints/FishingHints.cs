using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Where a cast would bring a fish.</summary>
readonly record struct PlaceToCast;

/// <summary>Lead out to sea, and to those who buy and build there.</summary>
static class FishingHints
{
    const double SecondsToBoard = .5;

    /// <summary>
    /// How far to keep from the shortest and the longest cast: fish swim about, and a click on the arrow itself lands
    /// behind it.
    /// </summary>
    const float Reserve = 2;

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

        /// <summary>First to the ship, then near a shadow from which the fish may come, until one is hooked.</summary>
        /// <param name="wanted">0 = any.</param>
        async Task<bool> ShowFishAsync(Id<FishableType> wanted)
        {
            if (!IsAtSea() && !await hint.ShowPlaceAsync(FeatureUnlockType.Fishing, hint.World.With<FishingShipTag>()))
                return false;
            await hint.DelayAsync(SecondsToBoard);
            if (!IsAtSea()) return false;
            if (hint.FindFish(wanted) is []) return hint.Tell("hints.noFish");

            var aim = hint.World.Create().Set<PlaceToCast>().Set<WorldPosition>();
            hint.UndoAtEnd(aim.Destroy);
            return await hint.LeadAsync(
                until: () => hint.GameStateCondition(TidewoodFlag.Reeling), isLost: _ => !IsAtSea(),
                LeadingReason.Question, () => hint.FindWayToCatch(hint.FindFish(wanted), aim));

            bool IsAtSea() => hint.GameStateCondition(IFishingService.Modes, FlagCheckType.IsAnySet);
        }

        Signpost FindWayToCatch(IReadOnlyList<Entity> fish, Entity aim)
        {
            // While the line is out, a click would only take it back.
            if (fish is [] || !hint.World.With<FishingBobberTag>().IsEmpty) return default;

            var ship = hint.World.FishingShip;
            var isCasting = hint.GameStateCondition(TidewoodFlag.Casting);
            var nearest = fish.MinBy(each => Vector3.Distance(each.Place, ship.Place));
            var range = ship.Get<ReelingRange>().Value - (isCasting ? 0 : Reserve);
            var isNear = Vector3.Distance(nearest.Place, ship.Place) < range;
            if (isNear != isCasting) return hint.Control(UiElementType.CastOrSailHudButton);
            if (!isCasting) return nearest;
            if (hint.Get<IFishingService>().FindPlaceToCast(fish, Reserve) is not { } place) return default;
            aim.Set(new WorldPosition(place));
            return aim;
        }

        /// <summary>Always in the same order.</summary>
        IReadOnlyList<Entity> FindFish(Id<FishableType> wanted)
        {
            var containers = hint.Design.FishableContainers;
            var holding = hint.Get<IFishingService>().FishingSlots.Current
                .Where(slot => containers.Find(new(slot.FishableContainerId))?.Holds(wanted) == true)
                .Select(slot => slot.FishServerId).ToHashSet();
            return
            [
                .. from fish in hint.World.With<FishTag>().With<WorldPosition>()
                   let id = fish.Get<FishServerId>().Value
                   where (wanted.Value == 0 || holding.Contains(id))
                       && fish.Get<DisabledByType>().Value == DisabledType.None
                   orderby id
                   select fish,
            ];
        }
    }
}
