using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>The calendar: what goes on for a while.</summary>
sealed class EventFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var events = game.Service(new EventService());
        game.AtLogin("loading.events", events.RefreshAsync);
        game.Received<CreateEventCheatResponse>(answer => Changed(answer.Event));
        game.Received<UpdateEventCheatResponse>(answer => Changed(answer.Event));
        game.Received<SetEventThresholdPointsCheatResponse>(set => events.SetUpdatedEventThreshold(set.Threshold));

        // A developer has changed the calendar; the whole state tells what follows from that.
        void Changed(EventParam run)
        {
            events.SetUpdatedEventInformation(run);
            Guard.InBackground(events.RefreshAsync);
        }
    }
}
