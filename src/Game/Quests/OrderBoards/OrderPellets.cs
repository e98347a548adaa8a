/*
 * Shows the gains of a delivery as pellets that fly to the counters. Drop reads the gains out of
 * the request's answer, holds them back, finds a starting point in the background and then
 * releases pellets and tournament points from there. The starting point is the tapped item, the
 * delivery's building or the centre of the window, depending on the player, the board type and how
 * fast the camera arrives.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>Lets what an order has paid fly to the counters. It is the player's already.</summary>
sealed class OrderPellets : GameService
{
    /// <summary>Seconds that the rewards wait for the camera.</summary>
    const double CameraTimeout = .5;

    /// <param name="order">As it was before the delivery.</param>
    public void Drop(object answer, OrderboardSlotType type, OrderParam order, int positionId, Vector2 itemPosition)
    {
        // Listed at once, since the same gains are needed both for holding back and, later, for
        // the pellets.
        var gains = GainsOf(answer).Where(gain => !IsEventResource(type, gain.Item)).ToList();
        var heldBack = gains.ConvertAll(Get<IPlayerInventoryService>().HoldBack);
        Guard.InBackground(async () =>
        {
            // The gains are released after the drop, and also if finding the start fails, so
            // nothing stays held back.
            using var _ = new DisposeAction(() => heldBack.ForEach(gain => gain.Dispose()));
            var start = await GetPelletDropPositionAsync(type, order, itemPosition);
            Get<IFlyingRewardPelletService>().DropPellets(gains, start);
            var completes = positionId == 0 || order.WillClosingPositionCompleteOrder(positionId);
            // The order's points are added only if the delivery completes it. With 10 points for
            // the crate and 50 for the order, the last crate passes 10 and 50, an earlier one 10
            // and 0.
            DropTournamentPoints(start, order.Find(positionId)?.PointsReward ?? 0, completes ? order.PointsReward : 0);
        });
    }

    /// <summary>
    /// Keeps only what was gained: from a change of -5 goods and +20 coins, just the coins remain.
    /// </summary>
    public IReadOnlyList<ItemTransaction> GainsOf(object answer) =>
        [.. Get<IPlayerInventoryService>().TakeChangesBy(answer)
            .Select(change => change.ToItemTransaction()).Where(gain => gain.Amount > 0)];

    /// <summary>Each of the amounts is buffed by itself; they fly as one.</summary>
    public void DropTournamentPoints(Vector2 start, params long[] basePoints)
    {
        // Without an active tournament, or with a buffed sum of 0, nothing flies.
        var tournament = Get<IPlayerTournamentService>();
        if (tournament.TryGetActiveTournamentPointDefinition(out var points)
            && basePoints.Sum(tournament.GetBuffedPointReward) is > 0 and var amount)
            Guard.InBackground(() =>
                Get<IFlyingRewardPelletService>().DropNonInventoryPelletAsync(points.Icon, amount, start));
    }

    /// <summary>Such goods are shown by their event.</summary>
    bool IsEventResource(OrderboardSlotType type, InventoryItemData item) =>
        Design.OrderboardEventResourceDefinitions.Any(definition => definition.EventResources == item
            && definition.Orderboards.Any(board => board.OrderboardType == type.Id));

    /// <summary>New players are shown where their delivery goes.</summary>
    async Task<Vector2> GetPelletDropPositionAsync(OrderboardSlotType type, OrderParam order, Vector2 itemPosition)
    {
        if (!Get<IDeliveryAnimationLevels>().IncludePlayer(type)) return itemPosition;
        var centre = Get<UiRoot>().WindowBounds.Center;
        // Types with a single entity for the whole board keep it under order 0.
        var orderId = type.SpawnEntityForEachOrder ? order.OrderId : 0;
        if (Get<OrderBoardEntities>().Find(type.Id.Value, orderId) is not { } entity) return centre;

        var place = entity.Get<WorldPosition>().Value;
        // The flight is started but not awaited here, so the camera moves to the entity even when
        // the pellets start from the item.
        var flight = Get<IGameCamera>().FocusAsync(place, ZoomMode.ZoomUnchanged);
        if (!type.BuildingDeliveryDropPelletFromBuildingNotItem) return itemPosition;
        // If the flight ends within half a second, the place is converted to window coordinates
        // with the camera where it now is. Otherwise the centre is used, and the flight isn't
        // cancelled.
        return await Task.WhenAny(flight, Loop.Delay(CameraTimeout)) == flight
            ? Get<WorldCamera>().ToWindow(place).Point
            : centre;
    }
}
