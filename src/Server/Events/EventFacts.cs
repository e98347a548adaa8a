using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Events;

/// <summary>The player's points in an event have grown.</summary>
/// <param name="Points">The new total.</param>
sealed record EventPointsReached(Id<EventType> Event, long Points) : Fact;

sealed record SurveyTaken(Id<EventType> Event) : Fact;

sealed record SpawnItemCollected(Id<SpawnSystemDefinitionType> System, int ZoneId) : Fact;
