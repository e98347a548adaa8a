using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

/// <summary>The tournament for which orders earn points.</summary>
public interface IPlayerTournamentService
{
    /// <summary>False unless one runs and the player takes part.</summary>
    bool TryGetActiveTournamentPointDefinition([NotNullWhen(true)] out PointsDefinition? points);

    /// <summary>What the island's happiness makes of some points.</summary>
    long GetBuffedPointReward(long baseValue);
}

/// <summary>No tournament ever runs.</summary>
sealed class NoTournaments : IPlayerTournamentService
{
    public bool TryGetActiveTournamentPointDefinition([NotNullWhen(true)] out PointsDefinition? points)
    {
        points = null;
        return false;
    }

    public long GetBuffedPointReward(long baseValue) => baseValue;
}

sealed class TournamentFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new NoTournaments());
}
