using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>On the player's own buildings and those of the player's guild, but not on a preview.</summary>
public readonly record struct PlayerOwnedTag;

/// <summary>On the building that looks for its place and isn't known to the server yet.</summary>
public readonly record struct PreviewTag;

public readonly record struct GuildBuildingTag;

/// <summary>On buildings that belong to a live event.</summary>
public readonly record struct EventBuildingTag;

public readonly record struct MarketTag;

/// <summary>On a building in edit mode: where the server knows it to stand.</summary>
public readonly record struct InitialGridTransform(GridTransform Value);

/// <summary>A building has come, gone or moved, so other tiles may be free now.</summary>
public sealed record GridUpdatedEvent : IGameEvent;

/// <summary>A construction or an upgrade has been unveiled.</summary>
public sealed record BuildingUpgradeEvent(string BuildingName) : IGameEvent;
