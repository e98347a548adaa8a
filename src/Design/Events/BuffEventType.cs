/*
 * Lists the buffs that an event brings, which EventType names through RelatedBuffEvent.
 */
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Events;

/// <summary>Bonuses that last as long as their event.</summary>
public sealed record BuffEventType : IRecord<BuffEventType>
{
    public Id<BuffEventType> Id { get; init; }
    public string Name { get; init; } = "";
    public IReadOnlyList<Id<BuffType>> BuffList { get; init; } = [];
    /// <summary>
    /// Shows Name until an icon is set; an empty string counts as set, since only null falls
    /// through.
    /// </summary>
    public string Icon { get => field ?? Name; init; }

    public EventInfoDialogKind InfoDialog { get; init; } = EventInfoDialogKind.GuidesOnClose;
}
