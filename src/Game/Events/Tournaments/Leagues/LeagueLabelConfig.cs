/*
 * Turns a league number into its text key, with league 1 standing in, after a logged error, for
 * numbers outside 1 to 9.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Leagues;

/// <summary>The names of the leagues, which all three series share.</summary>
public static class LeagueLabelConfig
{
    public const int LeagueAmount = 9;

    public static string GetLocalizationKey(int league)
    {
        if (league is >= 1 and <= LeagueAmount) return $"league.{league}";
        Log.Error<LeagueEmblem>($"Could not find localization key for league {league}");
        // League 1 passes the check above, so the method calls itself once at most.
        return GetLocalizationKey(1);
    }

    public static LocalizerParams NameOf(int league) => LocalizerParams.CreateText(GetLocalizationKey(league));
}
