using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests;

/// <summary>The last position of an order was closed.</summary>
sealed record OrderFulfilled(OrderboardSlotType Board) : Fact;

/// <summary>One crate of a ship or a plane was filled.</summary>
sealed record CrateFulfilled(OrderboardSlotType Board) : Fact;

/// <summary>A ship or a plane has left with cargo.</summary>
sealed record VehicleSent(OrderboardSlotType Board, bool IsFull) : Fact;

sealed record CustomerServed(OrderboardSlotType Board) : Fact;

/// <summary>The player has filled the crate after all, or its ship has left.</summary>
sealed record HelpNoLongerWanted : Fact;

/// <summary>Reported for the player who helped.</summary>
sealed record OrderHelpGiven : Fact;
