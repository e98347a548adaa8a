using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Lead out to sea, and to those who buy and build there.</summary>
static class FishingHints
{
    const double SecondsToBoard = .5;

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

        /// <summary>First to the ship, then near shadows from which fish may come, until enough are caught.</summary>
        /// <param name="wanted">0 = any.</param>
        async Task<bool> ShowFishAsync(Id<FishableType> wanted)
        {
            if (!IsAtSea() && !await hint.ShowPlaceAsync(FeatureUnlockType.Fishing, hint.World.With<FishingShipTag>()))
                return false;
            await hint.DelayAsync(SecondsToBoard);
            if (!IsAtSea()) return false;
            var way = new WayToCatch(hint, wanted);
            var hasCaughtAll = !way.IsSeaEmpty && await hint.LeadAsync(until: () => way.HasCaughtAll,
                isLost: _ => !IsAtSea() || way.IsSeaEmpty, LeadingReason.Question, way.Next);
            return hasCaughtAll || (IsAtSea() && hint.Tell("hints.noFish"));

            bool IsAtSea() => hint.GameStateCondition(IFishingService.Modes, FlagCheckType.IsAnySet);
        }
    }
}
