/*
 * Finds the points definition of a series whose event runs now and whose requirements the player
 * meets. It keeps no result, so each call sees the current events and player facts.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

/// <summary>Whether rewards come with the points of a series.</summary>
public sealed class TournamentPointRewardActiveChecker(Toolbox tools, TournamentKind kind = TournamentKind.Player)
{
    DesignData Design => tools.Get<IBalancingDataService>().Current;

    /// <summary>One of its tournaments runs, and the player meets the requirements.</summary>
    public bool IsTournamentPointRewardActive() => TryGetActiveTournamentPointDefinition(out _);

    public bool TryGetActiveTournamentPointDefinition([NotNullWhen(true)] out PointsDefinition? points)
    {
        // Events that aren't tournaments give null here and drop out, which is why the last step
        // may use the tournament unchecked. If several events pass, the first in the design's
        // order wins; if none does, points is null and the result is false.
        points = Design.Events
            .Where(type => Design.TournamentOf(type)?.Kind == kind)
            .Where(type => tools.Get<IEventService>().IsRunning(type.Id))
            .Where(type => type.Requirements.AreMet(tools.Get<IPlayerFacts>()))
            .Select(type => Design.TournamentOf(type)!.PointsDefinition).FirstOrDefault();
        return points is not null;
    }
}
