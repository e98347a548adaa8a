/*
 * Handles taps on entities that carry an OrderBoardBuildingTag. Update picks one tapped entity,
 * copies what it needs and starts HandleTapAsync in the background; further taps are ignored until
 * that ends. The handler checks in turn whether a visitor is welcome and whether the feature is
 * unlocked, shows a floating text where there is something to explain, and otherwise opens the
 * dialog of the own or the visited board.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>A tap on a stall, a vehicle or a crate opens its board, or says when it will.</summary>
sealed class OrderBoardBuildingTapSystem : GameSystem
{
    bool isTapInProgress;

    Query Tapped => World.With<InteractableInput>().With<OrderBoardBuildingTag>();

    /// <summary>
    /// Update takes the last entity of this query without testing for an empty one, so it relies on
    /// this requirement.
    /// </summary>
    protected override void OnCreated() => Require(Tapped);

    protected override void Update(float delta)
    {
        // Visiting is the one flag that doesn't block taps, since visitors may open boards to
        // help.
        if (isTapInProgress || Get<ITidewoodGlobalsService>().IsAnySet(~TidewoodFlag.Visiting)) return;
        var entity = Tapped.Last();
        // Board and point are read now, as the input or the entity may be gone once the background
        // work runs.
        var board = entity.Get<OrderBoardBuildingTag>().Board;
        var point = entity.Get<InteractableInput>().Point;
        Guard.InBackground(async () =>
        {
            isTapInProgress = true;
            using var _ = new DisposeAction(() => isTapInProgress = false);
            await HandleTapAsync(board, point);
        });
    }

    Task HandleTapAsync(Id<OrderboardSlotType> board, Vector2 point)
    {
        var design = Get<IBalancingDataService>().Current;
        if (design.OrderboardSlots.Find(board) is not { } type) return Task.CompletedTask;
        if (Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer && !Get<VisitorHelp>().IsWelcome)
        {
            // Only types that count help explain the refusal; on others the tap is silently
            // ignored.
            if (type.ProvideOrderHelpActionCounterId is not null)
                Get<IFloatingTextService>().ShowText(point, LocalizerParams.CreateText("orders.help.matesOnly"));
            return Task.CompletedTask;
        }

        var requirements = design.FeatureUnlocks.Find(type.FeatureUnlockId)?.Requirements;
        if (!requirements.AreMet(Get<IPlayerFacts>()))
        {
            // Without requirements or a minimum level, the text names level 1.
            Get<IFloatingTextService>().ShowText(
                point, LocalizerParams.CreateText(type.UnlocksAtLevelLocaKey, requirements?.MinPlayerLevel ?? 1));
            return Task.CompletedTask;
        }

        var boards = VisitOrderBoardService.OrOwn(Stage);
        // An unlocked type may have no board at the moment; the tap then does nothing.
        return boards.TryGetOrderBoardParam(board.Value, out _)
            ? boards.OpenVehicleOrderBoardDialogAsync(board.Value)
            : Task.CompletedTask;
    }
}
