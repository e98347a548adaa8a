/*
 * Registers the hints for catching fish, selling them and visiting the boatyard. Catching and both
 * harbour visits go through ShowShipAsync, because the player must be at sea before anything there
 * can be shown; a player already at sea skips that step. Selling builds on catching: if the hold
 * has room and no wanted fish, the hint leads to fish first and then to the market ship. A false
 * result stops the steps that would follow.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Lead out to sea, and to those who buy and build there.</summary>
static class FishingHints
{
    const double SecondsToBoard = .5;

    public static void AddTo(GameSetup game)
    {
        game.QuestGuidance(Hint.Called("fishing", hint =>
            hint.ShowFishAsync(hint.TargetId == 0 ? null : fish => fish.Id.Value == hint.TargetId)));
        // A positive id with group 0 names a group of fish: id 4 with group 0 accepts the fish of
        // group 4. Any other target accepts all fish.
        game.QuestGuidance(Hint.Called("fishMarket", hint => hint.ShowFishToSellAsync(
            hint.GetOrAddComponent<QuestGuidanceInput>().Target is { Id: > 0 and var group, Group.Value: 0 }
                ? fish => fish.FishGroupId?.Value == group
                : null)));
        game.QuestGuidance(Hint.Called("boatyard", hint => hint.ShowBoatyardAsync()));
    }

    extension(GuidanceController hint)
    {
        /// <summary>
        /// To the market ship with those that are in the hold, or to make room there. Others are caught first, with a
        /// ship that gets to them.
        /// </summary>
        public async Task<bool> ShowFishToSellAsync(Func<FishableType, bool>? isWanted)
        {
            var (design, fishing) = (hint.Design, hint.Get<IFishingService>());
            var wanted = design.Fishables.Where(isWanted ?? (_ => true)).ToList();
            var hold = fishing.FishingInventory;
            if (!hold.IsFishingStorageFull
                && !hold.GetStoredFishables().Any(slot => wanted.Exists(fish => fish.Id.Value == slot.FishableId)))
            {
                // If no spawn point of the unlocked waters has a wanted fish, searching there
                // would be in vain, so the boatyard is shown instead. When the waters cannot be
                // determined, this check is passed over.
                if (fishing.TryGetUnlockedFishingTerritoryReference(out var waters) && !design.SpawnPointsOf(waters)
                    .Any(point => wanted.Exists(fish => design.LivesAt(fish.Id, point))))
                    return await hint.ShowBoatyardAsync();
                if (!await hint.ShowFishAsync(isWanted, until: () => hold.IsFishingStorageFull)) return false;
                // The last catch must be settled first: a dialog still open would end the way to
                // the market ship as soon as it began.
                await hint.UntilAsync(() => !hint.IsAtSea
                    || (!hold.TryGetTempStoredFishable(out _) && !hint.IsAnyDialogOpenCondition()));
            }
            return await hint.ShowHarbourAsync(FeatureUnlockType.Fishing, hint.World.With<FishingMarketShipTag>());
        }

        Task<bool> ShowBoatyardAsync() =>
            hint.ShowHarbourAsync(FeatureUnlockType.Boatyard, hint.World.With<FishingBoatyardTag>());

        /// <summary>Only who sails there comes in.</summary>
        async Task<bool> ShowHarbourAsync(Id<FeatureUnlockType> feature, Query places)
        {
            if (!hint.IsFeatureUnlockedCondition(feature) || places.First is not { } place)
                return await hint.TellLevelAsync(feature);
            // While the Fishing flag is set the place itself is pointed at; in another mode at sea
            // the player first has to press the button. Leaving the sea ends the way too.
            return await hint.ShowShipAsync() && await hint.ShowWayAsync(
                until: () => hint.IsAnyDialogOpenCondition() || !hint.IsAtSea,
                () => hint.GameStateCondition(TidewoodFlag.Fishing)
                    ? place
                    : hint.Control(UiElementType.CastOrSailHudButton));
        }

        /// <summary>Answers whether the player is at sea.</summary>
        async Task<bool> ShowShipAsync()
        {
            if (hint.IsAtSea) return true;
            if (!await hint.ShowPlaceAsync(FeatureUnlockType.Fishing, hint.World.With<FishingShipTag>())) return false;
            // The tap on the ship does not prove that the player has boarded, so the mode gets
            // half a second to change before it is asked again.
            await hint.DelayAsync(SecondsToBoard);
            return hint.IsAtSea;
        }

        /// <summary>First to the ship, then near shadows from which fish may come, until enough are caught.</summary>
        /// <param name="isWanted">None = any will do.</param>
        /// <param name="until">What is enough before that.</param>
        async Task<bool> ShowFishAsync(Func<FishableType, bool>? isWanted, Func<bool>? until = null)
        {
            if (!await hint.ShowShipAsync()) return false;
            var way = new WayToCatch(hint, isWanted);
            // LeadAsync is used directly because this way is not lost through waiting, but only
            // when the player leaves the sea or the sea is empty.
            var hasCaughtAll = !way.IsSeaEmpty && await hint.LeadAsync(
                until: () => way.HasCaughtAll || until?.Invoke() == true,
                isLost: _ => !hint.IsAtSea || way.IsSeaEmpty, LeadingReason.Question, way.Next);
            // Someone who has left the sea is not told that there are no fish.
            return hasCaughtAll || (hint.IsAtSea && hint.Tell("hints.noFish"));
        }

        bool IsAtSea => hint.GameStateCondition(IFishingService.Modes, FlagCheckType.IsAnySet);
    }
}
