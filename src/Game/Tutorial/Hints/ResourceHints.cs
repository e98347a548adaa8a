/*
 * Answers where an item comes from and leads the player there. `ShowSourceAsync` is the centre: it
 * tries finished and running work, then an idle maker, then a busy one, then a maker to build, and
 * leaves what no building makes to `ShowOtherSourceAsync`. After a wait or a new building it calls
 * itself and looks at everything afresh, as the world has changed meanwhile. `ShowMissingAsync`
 * enters the same search for an ingredient, after it has written item and amount into
 * `QuestGuidanceInput`.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Show where a good comes from, and what is needed to get there.</summary>
public static class ResourceHints
{
    /// <summary>Of the good in its <see cref="QuestGuidanceInput"/>.</summary>
    public static readonly Guidance GetResource =
        Hint.Called("get resource", hint => hint.ShowSourceAsync(hint.GetOrAddComponent<QuestGuidanceInput>().Target));

    internal static void AddTo(GameSetup game)
    {
        game.QuestGuidance(GetResource);
        game.QuestGuidance(Hint.Called("level", hint => hint.ShowSourceAsync(hint.Design.Constants.Experience)));
        // Coins are spent in the build menu. Other targets lead to the market's orders.
        game.QuestGuidance(Hint.Called("spend", hint =>
            hint.GetOrAddComponent<QuestGuidanceInput>().Target == hint.Design.Constants.SoftCurrency
                ? hint.ShowBuildMenuAsync(BuildingGroundType.Home)
                : hint.ShowOrderBoardAsync(hint.Design.OrderboardSlots[OrderboardSlotType.Market])));
    }

    extension(GuidanceController hint)
    {
        /// <summary>To what something still lacks. An arrow there would only lead to an offer to pay gems.</summary>
        /// <param name="needed">All that it takes of it, with what the player has.</param>
        internal Task<bool> ShowMissingAsync(ItemTransaction needed)
        {
            // Where money comes from is said anyway.
            if (needed.Item.Group != InventoryGroupType.Currencies) hint.TellAbout(needed.Item, "hints.needsFirst");
            // Replaces the quest's goal with the shortage, and `ShowRecipeAsync` sizes its stack
            // by it. If 10 are needed and the player has 4, the new goal is 6. What the input held
            // before is lost, so read it earlier if it is still wanted.
            var asked = hint.GetOrAddComponent<QuestGuidanceInput>();
            asked.Target = needed.Item;
            asked.TargetAmount = (int)(needed.Amount - hint.Get<IPlayerInventoryService>().GetAmount(needed.Item));
            return hint.ShowSourceAsync(needed.Item);
        }

        internal async Task<bool> ShowSourceAsync(InventoryItemData good)
        {
            // Nearly everything brings some coins and experience. Orders bring most.
            var constants = hint.Design.Constants;
            // An empty item counts as experience, so a hint without a target still leads
            // somewhere. This has to come before the search for makers, as so much work yields
            // coins and experience.
            if (good == constants.SoftCurrency || good == constants.Experience || good == default)
            {
                hint.Tell(good == constants.SoftCurrency ? "hints.coins" : "hints.experience");
                return await hint.ShowOrderBoardAsync(hint.Design.OrderboardSlots[OrderboardSlotType.Market]);
            }

            // Finished goods come before those still in the making. `building` is set by whichever
            // condition holds and is used again for the checks below.
            if (hint.DoesAnyBuildingHaveFinishedProductionWithResourceCondition(good, out var building)
                || hint.IsAnyBuildingProducingResourceCondition(good, out building))
                return await hint.ShowThingAsync(building);

            // `known` holds the recipes for the item and `makers` the building types, whatever the
            // player's level. Once `makers` isn't empty, `known` mustn't be either, because
            // `known[0]` is read below.
            var (known, makers) = hint.FindBalancingBuildingsToProduceResourceAction(good);
            if (makers is []) return await hint.ShowOtherSourceAsync(good);
            var player = hint.Get<IPlayerFacts>();
            // From here on only recipes that the player may use count. If none is left, the item
            // is known but out of reach, and a text says so.
            RecipeType[] recipes = [.. known.Where(recipe => recipe.Requirements.AreMet(player))];
            if (recipes is []) return await hint.TellWhenAsync(good, known[0], makers[0]);
            // The building's type decides what it offers, so its own recipes are narrowed to the
            // allowed ones by id before one is picked.
            if (hint.IsAnyBuildingThatCanProduceResourceIdleCondition(good, makers, recipes, out building))
                return await hint.ShowRecipeAsync(building, hint.GetRecipeIdFromRecipesListAction(
                    hint.Design.Levels.Recipes(building.Get<Building>().Type.Id)
                        .Where(offered => recipes.Any(recipe => recipe.Id == offered.Id)), good, building));
            // No maker is idle. The order goes from a short wait to a longer one: other goods to
            // collect, a finished building to open, other work still running, and last a building
            // site. Once `ShowBusyAsync` succeeds, the search starts over and can find the maker
            // idle.
            if (hint.DoesAnyValidBuildingHaveFinishedProductionWithDifferentResourceCondition(
                    good, makers, recipes, out building)
                || hint.DoesAnyValidBuildingHaveFinishedConstructionCondition(makers, out building)
                || hint.IsAnyBuildingThatCanProduceResourceProducingDifferentResourceCondition(
                    good, makers, out building)
                || hint.IsAnyBuildingThatCanProduceResourceConstructingCondition(makers, out building))
                return await hint.ShowBusyAsync(building, BuildingState.Busy, good)
                    && await hint.ShowSourceAsync(good);
            // No maker stands on the islands yet. The search goes on only if one is under
            // construction afterwards; without that check it would lead a player who declined to
            // the same place again and again.
            return await hint.ShowMakerAsync(makers)
                && hint.IsAnyBuildingThatCanProduceResourceConstructingCondition(makers, out _)
                && await hint.ShowSourceAsync(good);
        }

        /// <summary>For what nobody can make yet. A closed island says so itself.</summary>
        async Task<bool> TellWhenAsync(InventoryItemData good, RecipeType recipe, BuildingType maker)
        {
            // An unlocked island, or a maker without one, goes on to the texts below.
            if (maker.IslandTypeId is { } island
                && !hint.IsIslandUnlockedCondition(hint.FindBalancingIslandAction(island)))
                return await hint.ShowIslandAsync(island);
            var name = LocalizerParams.CreateText(hint.Design.NameKey(hint.Design.Items[good]));
            // A level is named only if it is what holds the player back. A recipe from level 12
            // tells a player at level 9 to wait for 12; one at level 12 or above lacks something
            // else and gets the general text.
            return recipe.Requirements?.MinPlayerLevel is { } level && level > hint.Get<IPlayerFacts>().Level
                ? hint.Tell("hints.goodAtLevel", name, level)
                : hint.Tell("hints.goodLater", name);
        }

        /// <summary>The first that the player can have.</summary>
        Task<bool> ShowMakerAsync(IReadOnlyList<BuildingType> makers)
        {
            // A stored building costs nothing new, so it goes first. Then comes the non-premium
            // maker with the lowest level, where a missing level counts as 1: of levels 8, none
            // and 5, the one with none wins. If all are premium, the first in the list is left.
            var next = hint.IsAnyBuildingStoredCondition(makers) ?? makers.Where(maker => !maker.IsPremium)
                .MinBy(maker => maker.ConstructionStates.Requirements?.MinPlayerLevel ?? 1) ?? makers[0];
            // A building that belongs to an event can't be had outside it, so a text replaces the
            // way.
            return next.RelatedEvent is { } related && !hint.Get<IEventService>().IsRunning(related)
                ? Task.FromResult(hint.Tell("hints.eventOver"))
                : hint.ShowBuildingSiteAsync(next.BuildingGroupId);
        }

        /// <summary>What no building makes is caught, found, bought or won.</summary>
        async Task<bool> ShowOtherSourceAsync(InventoryItemData good)
        {
            var design = hint.Design;
            // The cases run from special to general, and the first match decides. Happiness and
            // workers are items of one island each, so the build menu opens for that island.
            if (design.BuildingGrounds.FirstOrDefault(ground => ground.Happiness == good) is { } island)
                return await hint.ShowBuildMenuAsync(island.Id, BuildingCategory.Decoration);
            if (design.BuildingGrounds.FirstOrDefault(ground => ground.Workers == good) is { } home)
                return await hint.ShowBuildMenuAsync(home.Id, BuildingCategory.Homes);
            if (design.Fishables.Any(fish => fish.BaseSellItem == good))
                return await hint.ShowFishToSellAsync(fish => fish.BaseSellItem == good);
            if (design.SeasonFestivals.Any(season => season.PointsType == good || season.PassType == good))
                return hint.ShowSeason();
            // A guild member falls through and may reach the shop tab for guild funds below.
            if (good == design.Constants.GuildFunds && !hint.IsPlayerInGuildCondition())
                return await hint.ShowGuildAsync();
            // Comes before the event check, so an event item that still lies about is shown even
            // when its event is over.
            var found = hint.FindCollectible((_, container) => container.Items.Any(item => item.Item == good));
            if (found.Exists) return await hint.ShowThingAsync(found);
            if (design.Items.Find(good) is ResourceType { RelatedEvent: { } related }
                && !hint.Get<IEventService>().IsRunning(related)) return hint.Tell("hints.eventOver");

            // Null stands for an item that the shop doesn't sell. Daily deals count only if they
            // belong to the standard group.
            var tab = good == design.Constants.HardCurrency ? ShopTabIdentifier.HardCurrency
                : good == design.Constants.GuildFunds ? ShopTabIdentifier.GuildFunds
                : design.DailyDeals.Any(deal => deal.Reward?.Item == good
                    && deal.DailyDealGroup == DailyDealGroup.StandardDailyDeal)
                    ? ShopTabIdentifier.DailyDeals
                : null;
            // With no tab or a closed shop, the hint says that the item is a reward and opens
            // nothing.
            if (tab is null || !hint.Get<IPaymentDialogService>().IsShopOpen.Current) return hint.Tell("hints.reward");
            hint.OpenShopDialogAction(tab);
            return true;
        }
    }
}
