using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>What an entity stands for. An order of 0 is the whole board, a position of 0 the whole order.</summary>
public readonly record struct OrderBoardIdentifiers(int OrderBoardId, int OrderId = 0, int OrderPositionId = 0);

/// <summary>A tap on the entity opens this board.</summary>
public readonly record struct OrderBoardBuildingTag(Id<OrderboardSlotType> Board);

/// <summary>On a crate.</summary>
public readonly record struct OrderBoardPositionVisualizerTag;

/// <summary>On a new crate, which is hidden until this ship or plane stands in its place.</summary>
public readonly record struct AwaitedVehicle(Entity Value);

/// <summary>What a crate still needs; nothing once it is filled.</summary>
public readonly record struct RequiredResource(ItemTransaction Value);

public readonly record struct MemberHelpIndicatorData(int OrderBoardBalancingId, bool CanHaveIndicator);

/// <summary>On the sign that tells of guild help on a board, with the icons that it chooses from.</summary>
public readonly record struct ViewAssetByHelpStatus(
    int OrderBoardId, string ViewAssetRefForOpenHelpRequests, string ViewAssetRefForUncollectedHelpRequests);
