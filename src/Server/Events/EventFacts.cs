using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Events;

/// <summary>Told when the player is first touched during the run, whatever the event requires.</summary>
sealed record EventBegan(EventRun Run) : Fact;

/// <summary>Follows each <see cref="EventBegan"/>, before a later run of the same event begins.</summary>
sealed record EventEnded(int RunId, Id<EventType> Event) : Fact;

/// <summary>A developer has changed the times of a run. Only they are told.</summary>
sealed record EventMoved(EventRun Run) : Fact;

/// <summary>The player's points in an event have grown.</summary>
/// <param name="Points">The new total.</param>
sealed record EventPointsReached(Id<EventType> Event, long Points) : Fact;

sealed record SurveyTaken(Id<EventType> Event) : Fact;

sealed record SpawnItemCollected(Id<SpawnSystemDefinitionType> System, int ZoneId) : Fact;
