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
using Kestrel.Tidewood.Game.Ui.Elements;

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

        /// <summary>First to the ship, then near a shadow from which the fish may come, until enough are caught.</summary>
        /// <param name="wanted">0 = any.</param>
        async Task<bool> ShowFishAsync(Id<FishableType> wanted)
        {
            if (!IsAtSea() && !await hint.ShowPlaceAsync(FeatureUnlockType.Fishing, hint.World.With<FishingShipTag>()))
                return false;
            await hint.DelayAsync(SecondsToBoard);
            if (!IsAtSea()) return false;
            var way = new WayToCatch(hint, wanted);
            if (way.FindFish() is []) return hint.Tell("hints.noFish");
            for (var missing = hint.GetOrAddComponent<QuestGuidanceInput>().TargetAmount; missing > 0; missing--)
            {
                // The player may still have to decide about the last one. The next cast asks again.
                if (!await LeadAsync(() => !IsCaught(), () => hint.Control(UiElementType.CastOrSailHudButton))
                    || !await LeadAsync(() => IsCaught(wanted), way.Next)) return false;
            }
            return true;

            Task<bool> LeadAsync(Func<bool> until, Func<Signpost> next) =>
                hint.LeadAsync(until, isLost: _ => !IsAtSea(), LeadingReason.Question, next);

            bool IsCaught(Id<FishableType> fish = default) =>
                hint.Get<IFishingService>().FishingInventory.TryGetTempStoredFishable(out var caught)
                && (fish.Value == 0 || caught.FishableId == fish.Value);

            bool IsAtSea() => hint.GameStateCondition(IFishingService.Modes, FlagCheckType.IsAnySet);
        }
    }
}
