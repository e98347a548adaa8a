using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events;

public static class SceneEvents
{
    public const int Duration = 5 * TimeUnits.Day;

    /// <summary>
    /// For a scene of the gallery: lets an event run, whatever the calendar says. It began a minute ago, as our clock
    /// may lag behind the server's, and a dialog closes at once if its event hasn't begun.
    /// </summary>
    public static async Task<EventParam> RunEventAsync(this GameSetup game, Id<EventType> type)
    {
        if (game.Get<IEventService>().TryGetActiveEventByBalancingId(type, out var run)) return run;
        var start = game.Get<ITimeService>().CurrentUtcTimestampInt - TimeUnits.Minute;
        var request = new CreateEventCheatRequest { BalancingId = type.Value, StartTime = start, Duration = Duration };
        return (await game.Get<INetworkService>().SendNetworkMessageAsync(request)).Event;
    }
}
