using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Island;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>What running events add to orders. It is never stored, so it comes and goes with its event.</summary>
sealed class OrderEvents(DesignData design, EventFeature events, RequirementChecker requirements)
{
    /// <summary>The running event whose board this is, if the player takes part.</summary>
    public EventType? HostOf(Player player, OrderboardSlotType board) => design.Events.FirstOrDefault(host =>
        host.EventOrderboardsMetaData is { } named && named.OrderboardId == board.Id && events.IsRunning(host.Id)
        && requirements.Meets(player, host.Requirements)
        && (named.BuildingGroundId == default || player.Island.FindGround(named.BuildingGroundId) is not null));

    public InventoryItemData? PointsItemOf(Player player, OrderboardSlotType board) =>
        design.ThresholdEvents.Find(HostOf(player, board)?.ThresholdEventId)?.PointsType;

    /// <summary>The event goods that an order or a position with so many points pays.</summary>
    /// <param name="withHidden">Also those that the player learns of only when they arrive.</param>
    public IEnumerable<ItemTransaction> Rewards(
        Player player, Board board, EventRewardSource source, int points, bool withHidden) =>
        from definition in design.OrderboardEventResourceDefinitions
        where points > 0 && IsRunning(definition)
        from entry in definition.Orderboards
        where entry.OrderboardType == board.Type && entry.SourceType == source && (withHidden || !entry.HideReward)
        where requirements.Meets(player, entry.Requirements)
        let plain = entry.FlatValue + entry.RewardPointsMultiplier * points
        let amount = (long)Math.Ceiling(plain * (1 + entry.ProgressFactor * player.Profile.Level))
        where amount > 0
        select new ItemTransaction(definition.EventResources, amount);

    bool IsRunning(OrderboardEventResourceDefinitionType definition) =>
        design.Events.Any(host => definition.BelongsTo(host) && events.IsRunning(host.Id));
}
