using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Ui;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>Opens the board of an event's customers.</summary>
sealed class ThresholdEventHudButton : EventHudButton
{
    public ThresholdEventHudButton(EventType type) : base(type) => ActionAsync = () =>
        ThresholdEventDialogs.OpenAsync(Stage.Tools, Get<IBalancingDataService>().Current.ThresholdEvents[type.ThresholdEventId!.Value]);
}
