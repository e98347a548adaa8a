using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Neighbours;

/// <summary>
/// Lets the simulated people live while a real player is there who could meet them. At all other times they do nothing,
/// and cost nothing.
/// </summary>
sealed class NeighbourFeature(
    ServerOptions options, Clock clock, Schedule schedule, Players players, IClients clients,
    Neighbourhood neighbourhood) : Feature
{
    const string UpdateJob = "neighbours' profiles";
    const int UpdateInterval = 10 * 60;

    /// <summary>A game that is just starting has the server to itself for this long.</summary>
    const int Delay = 4;

    /// <summary>Some levels before visits and rankings open, so that nobody waits for the neighbours there.</summary>
    const int FirstLevel = 5;

    int nextUpdate;

    public override void CatchUp(Player player)
    {
        if (clock.Now < nextUpdate || !options.HasNeighbours || !clients.IsConnected(player.Id)
            || player.Profile.Level < FirstLevel)
            return;
        nextUpdate = clock.Now + UpdateInterval;
        schedule.Set(UpdateJob, 0, clock.Now + Delay);
    }

    [Job(UpdateJob)]
    void UpdateProfiles(long _)
    {
        foreach (var neighbour in neighbourhood.All)
            if (players.Peek(neighbour.Id) is { } player)
                neighbourhood.UpdateProfile(player, neighbour);
    }
}
