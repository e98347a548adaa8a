/*
 * Plugs the order boards into the game: services, systems, HUD buttons, test scenes and the
 * handlers for what the server sends. AddTo runs once through the set-up, and FollowServer links
 * the server's messages to the OrderBoardStore. Boards reach that store from the game state at
 * start and later from the answers to requests, so the other services can read the result there
 * instead of from each answer.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>Residents, ships and planes ask for goods and pay for them.</summary>
sealed class OrderBoardFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new OrderBoardService());
        game.Service(new OrderChecks());
        game.Service(new VisitorHelp());
        game.Service(new OrderFulfillment());
        game.Service(new OrderPellets());
        game.Service(new DeliveryAnimationLevels());
        game.Service(new OrderWaits());
        game.Service(new OrderBoardCompletion());
        game.Service(new VehicleDepartures());
        FollowServer(game);

        // CreateSites is handed over as a callback and doesn't run at this point.
        game.WhenComplete(game.Service(new OrderBoardEntities()).CreateSites);
        game.System<OrderBoardBuildingTapSystem>();
        game.System<OrderBoardResetCooldownSystem>();
        game.System<OrderCratesArrivalSystem>();
        game.System<OrderCratesFillableUpdateSystem>();
        game.System<SyncManagedHelpDataToSetViewAssetSystem>();
        OrderBoardViews.AddTo(game);

        Hud(OrderboardSlotType.Market, 15,
            () => new OrderBoardHudButton(OrderboardSlotType.Market, "basket", "orders.market"));
        Hud(OrderboardSlotType.Ship, 20, () => new ShipHudButtonIndicatorsManager());
        Hud(OrderboardSlotType.Plane, 30, () => new PlaneHudButtonIndicatorsManager());
        new OrderBoardScenes(game).AddAll();

        // The button's condition is tested again when an unlock changes or a board is updated, so
        // a button can appear during play.
        void Hud(Id<OrderboardSlotType> board, int order, Func<UiNode> create) =>
            game.Hud(HudPlace.LeftRail, order, create, () => new EventCondition(game.Stage.Events, () => IsOpen(board))
                .On<FeatureUnlockChangedEvent>().On<UnlockedFeaturesUpdatedEvent>().On<OrderBoardUpdatedEvent>());

        // A board type that is unknown or names no unlock feature counts as closed, so its button
        // stays away.
        bool IsOpen(Id<OrderboardSlotType> board) =>
            game.Get<IBalancingDataService>().Current.OrderboardSlots.Find(board)?.FeatureUnlockId is { } feature
            && game.Get<IFeatureUnlockService>().IsFeatureUnlocked(feature);
    }

    static void FollowServer(GameSetup game)
    {
        var store = game.Service(new OrderBoardStore());
        var updater = game.Service(new OrderBoardUpdater());
        // The flag is raised at the first step and lowered at the last, so the updater can tell
        // boards that come with the game state from later changes. A step that stores boards
        // belongs between the two.
        game.GameState(GameStateStep.Begin, _ => updater.IsInGameStateInitializerMode = true);
        game.GameState(GameStateStep.OrderBoards,
            state => store.SetOrderBoards(state.OrderBoard, shouldForceAnimationProgress: true));
        game.GameState(GameStateStep.End, _ => updater.IsInGameStateInitializerMode = false);
        // Help comes as a push, without a request from this player, and changes the stored board
        // through its own method.
        game.Push<OrderHelpUpdateResponse>(store.ApplyHelp);

        // An answer type that can carry a changed board needs a line here, or its board doesn't
        // reach the store.
        Store<FulfillOrderResponse>(answer => answer.OrderBoard);
        Store<DismissOrderResponse>(answer => answer.OrderBoard);
        Store<SkipOrderTimeResponse>(answer => answer.OrderBoard);
        Store<UnlockOrderboardSlotResponse>(answer => answer.OrderBoard);
        Store<FulfillCustomerOrderResponse>(answer => answer.OrderBoard);
        Store<SkipCustomerOrderResponse>(answer => answer.OrderBoard);
        Store<StartEventCustomerOrderBoardResponse>(answer => answer.OrderBoard);
        Store<UnlockBuildingGroundResponse>(answer => answer.OrderBoard);
        Store<SkipOrderTimesCheatResponse>(answer => answer.OrderBoard);
        Store<SkipCustomerOrderTimesCheatResponse>(answer => answer.OrderBoard);
        // This answer has two handlers, one for its board above and one for its counter.
        game.Received<SkipOrderTimeResponse>(answer => Count(answer.ActionCounter));
        // Only the counter is taken from this answer; no board is stored from it.
        game.Received<HelpFulfillOrderResponse>(answer => Count(answer.ActionCounter));

        void Store<TAnswer>(Func<TAnswer, OrderBoardParam?> boardOf) where TAnswer : class, IMessage =>
            game.Received<TAnswer>(answer =>
            {
                // An answer without a board leaves the stored one as it is.
                if (boardOf(answer) is { } board) store.SetOrderBoard(board);
            });

        void Count(PlayerActionCounterParam? counter)
        {
            if (counter is not null) game.Get<IPlayerActionCountersService>().SetPlayerActionCounter(counter);
        }
    }
}
