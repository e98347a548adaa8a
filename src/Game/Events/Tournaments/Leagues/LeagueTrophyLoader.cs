/*
 * Picks a trophy icon by turning the league into a tier and the tier into an icon name; the static
 * method serves callers that need only the name.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Leagues;

/// <summary>The trophy of a league's tier.</summary>
public sealed class LeagueTrophyLoader(TournamentKind kind, float size = 96) : IconView(size: size)
{
    public static string GetTrophyReference(TournamentKind kind, int league, int subLeagueAmount)
    {
        var tier = TournamentType.TierOf(league, subLeagueAmount);
        if (tier >= 0 && tier < Trophies.TierCount) return Trophies.IconOf(kind, tier);
        Log.Error<LeagueTrophyLoader>($"Could not find trophy reference for league {league}");
        // A tier out of range is logged and then shown as tier 0.
        return Trophies.IconOf(kind, 0);
    }

    public void UpdateTrophy(int league, int subLeagueAmount) =>
        Icon = GetTrophyReference(kind, league, subLeagueAmount);
}
