using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>What Wren and Teo show off the pier.</summary>
static class Sea
{
    public static void AddTo(GameSetup game, Introductions introductions)
    {
        introductions.Add(new(400, "fishing", Character.Wren, at => at.FindPlace<FishingShipTag>())
        {
            Quest = "bigAsBarns", IsKnown = () => game.Get<ISaveService>().Get(SaveKeys.HasCaughtFishKey),
        });
        var hasFoundMarket = false;
        game.Stage.Events.AddListener<InteractedWithObjectEvent>(tap =>
            hasFoundMarket |= Introducing.MeantBy(tap.Entity).Has<FishingMarketShipTag>());
        introductions.Add(new(401, "fishMarket", Character.Wren, at => at.FindPlace<FishingMarketShipTag>())
        {
            Quest = "silverScales", IsKnown = () => hasFoundMarket,
            Condition = new EventCondition(
                game.Stage.Events, () => game.Get<IFishingService>().FishingInventory.CurrentStoredAmount > 0)
                .On<FishingInventoryUpdatedEvent>(),
            FollowUpAsync = PointOutBoatAsync,
        });
        introductions.Add(new(801, "boatyard", Character.Wren, at => at.FindPlace<FishingShipTag>())
        {
            Quest = "aBetterBoat", FollowUpAsync = PointOutBoatyardAsync,
        });
        introductions.Add(new(900, "ship", Character.Teo, at => at.FindOrderBoard(OrderboardSlotType.Ship))
        {
            Quest = "emptyCrates",
            Condition = new OrderBoardConditions(game.Stage, OrderboardSlotType.Ship)
                .IsOrderBoardAvailableCondition(shouldBeAvailable: true),
        });
    }

    /// <summary>The market ship buys only from who sails there.</summary>
    static Task PointOutBoatAsync(GuidanceController guidance) =>
        PointOutAsync<FishingShipTag>(guidance, until: () => guidance.GameStateCondition(TidewoodFlag.Fishing));

    /// <summary>It can only be entered from the water.</summary>
    static async Task PointOutBoatyardAsync(GuidanceController guidance)
    {
        const double SecondsToCastOff = 1;

        await guidance.DelayAsync(SecondsToCastOff);
        await PointOutAsync<FishingBoatyardTag>(
            guidance, until: () => !guidance.GameStateCondition(TidewoodFlag.Fishing));
    }

    static async Task PointOutAsync<TTag>(GuidanceController guidance, Func<bool> until)
    {
        const double Patience = 20;

        if (until()) return;
        var end = guidance.Stage.Loop.Now + Patience;
        using var pointer = new LeadingPointer(guidance);
        guidance.UndoAtEnd(pointer.Dispose);
        pointer.PointAt(guidance.FindPlace<TTag>());
        // On a visit, the own places are set aside.
        var visits = guidance.Get<IVisitOtherPlayerService>();
        await guidance.UntilAsync(() =>
            until() || visits.IsVisitingAnotherPlayer || guidance.Stage.Loop.Now > end);
    }
}
