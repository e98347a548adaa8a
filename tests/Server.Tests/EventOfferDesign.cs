/*
 * Holds a game design with two offers bound to one-day events: a chain of three steps, the middle
 * one paid for, and a piggy bank that fills with gems of its own and is then sold as an offer.
 * Game adds them to TestDesign, unlocks the shop from the start and makes PiggyGems the gems of
 * the bank. Tests name steps and offers by the constants and use Earn to get something to put into
 * the bank.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>A chain and a piggy bank that run on the first day of each cycle.</summary>
static class EventOfferDesign
{
    /// <summary>
    /// The gifts are ids of exchange containers, PaidStep and Bank are ids of offers, so the number
    /// 1 is used for one of each.
    /// </summary>
    public const int FirstGift = 1, LastGift = 2, PaidStep = 1, Bank = 2, Milestone = 50, Most = 100, Day = 86_400;

    public static readonly InventoryItemData PiggyGems = new(6, 40);

    public static DesignData Game { get; } = With(
        new()
        {
            FeatureUnlocks = [new() { Id = FeatureUnlockType.Shop }],
            Resources = [new() { Id = new(PiggyGems.Id), InventoryGroup = PiggyGems.Group }],
            Events =
            [
                new() { Id = new(1), Kind = EventKind.ChainOfferEvent },
                new() { Id = new(2), Kind = EventKind.PiggyBankEvent, RelatedPiggyBankId = new(1) },
            ],
            Calendar =
                [new() { Id = new(1), Event = new(1), Days = 1 }, new() { Id = new(2), Event = new(2), Days = 1 }],
            StoreProducts = [new() { Id = new(1), Name = "small", Cents = 99 }],
            Offers = [Offer(PaidStep, OfferCategory.FeatureDependent), Offer(Bank, OfferCategory.PiggyBank)],
            ResourceExchangeContainers = [Gift(FirstGift), Gift(LastGift)],
            ChainOffers = [new() { Id = new(1), RelatedEventId = new(1), LevelBrackets = [Steps] }],
            PiggyBanks =
            [
                new()
                {
                    // Only shift level 1 has content, and the offers ask for that level too, so a
                    // test can raise the level and see whether a bank already begun is affected.
                    Id = new(1), RelatedOfferId = new(Bank), LastChanceDuration = Day,
                    ShiftLevelContent =
                        [new() { ShiftLevel = 1, InitialHC = 10, MilestoneThreshold = Milestone, MaxHC = Most }],
                },
            ],
        },
        TestDesign.Game.Constants with { PiggyBankGems = PiggyGems },
        TestDesign.Game.Start with { Features = [FeatureUnlockType.Shop] });

    /// <summary>
    /// A step names either an exchange or an offer, and buying that is what completes it.
    /// </summary>
    static ChainBracket Steps => new()
    {
        LevelBracketId = 1,
        ChainContent =
        [
            new() { ChainPosition = 1, ResourceExchangeContainer = new(FirstGift) },
            new() { ChainPosition = 2, RelatedOfferId = new(PaidStep) },
            new() { ChainPosition = 3, ResourceExchangeContainer = new(LastGift) },
        ],
    };

    public static AddItemsCheatRequest Earn(int gems) => new() { Item = { Item(PiggyGems, gems) } };

    static ResourceExchangeContainerType Gift(int id) =>
        new() { Id = new(id), Category = ResourceExchangeCategory.ChainOffer, Reward = [new(Coins, 5)] };

    /// <summary>
    /// The shop id part has to match the name of the store product in Game.
    /// </summary>
    static OfferType Offer(int id, OfferCategory category) => new()
    {
        Id = new(id), Name = $"offer{id}", Category = category, MaxTempPurchaseAmount = 1,
        Specifications = [new() { ShopIdPart = "small", SpecificationRequirements = new() { ShiftLevel = [1] } }],
    };
}
