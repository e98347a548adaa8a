/*
 * Shows the leagues of a series as one card for each tier, with one league's badge highlighted and
 * its name in a line above the cards. OnCreated builds the fixed frame around two lasting views,
 * the line of text and the row of cards. UpdateLeagueDisplay fills both and can be called again,
 * since it clears the row first. The number of leagues and their grouping come from the
 * tournament, the marked league from the caller.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Leagues;

/// <summary>The leagues of a series by tier, each from the bottom up, with one of them marked.</summary>
public sealed class LeaguesDialog(TournamentKind kind) : View<bool>
{
    readonly Localizer current = new() { Style = TextStyles.Heading };
    readonly Row tiers = new() { Spacing = 24, Gather = Align.Center };

    /// <summary>The marked league is another player's.</summary>
    public bool IsForeign { get; init; }

    /// <summary>
    /// IsForeign counts only in the player series; the other kinds use the guild's wording whatever
    /// it says.
    /// </summary>
    string CurrentLeagueKey => kind != TournamentKind.Player ? "league.currentOfGuild"
        : IsForeign ? "league.currentOfOther"
        : "league.current";

    /// <summary>The dialog must be open.</summary>
    public void UpdateLeagueDisplay(int currentLeague, int subLeagueAmount)
    {
        // Only the line of text falls back to league 1. The cards still compare with the league as
        // given, so an unknown one such as 0 marks no badge.
        var isKnown = currentLeague is >= 1 and <= LeagueLabelConfig.LeagueAmount;
        if (!isKnown) Log.Error<LeaguesDialog>($"No loca key found for league {currentLeague}");
        var name = LeagueLabelConfig.NameOf(isKnown ? currentLeague : 1);
        current.Shows = LocalizerParams.CreateText(CurrentLeagueKey, name);
        var tournament = Stage.Tools.TournamentOf(kind).Tournament;
        tiers.DestroyChildren();
        // The levels ascend and GroupBy keeps their order, so First() below is the lowest league
        // of its tier, and the cards stand in the order in which their tiers first appear.
        foreach (var levels in Enumerable.Range(1, tournament.TopLeague)
            .GroupBy(level => TournamentType.TierOf(level, tournament.SubLeagueAmount)))
        {
            var trophy = new LeagueTrophyLoader(kind, 210);
            trophy.UpdateTrophy(levels.First(), tournament.SubLeagueAmount);
            // The remainder keeps the index in range for tiers beyond the last color: with three
            // colors, tier 3 takes the first again.
            var colors = LeagueEmblem.TierColors[levels.Key % LeagueEmblem.TierColors.Length];
            tiers.Add(new Card
            {
                Width = 390, Spacing = 12,
                IsChosen = levels.Key == TournamentType.TierOf(currentLeague, subLeagueAmount),
                Children =
                [
                    new Panel { Style = Plates.Stage, Height = 240, Children = [trophy] },
                    .. levels.Reverse().Select(level => Badge(level, colors, level == currentLeague)),
                ],
            });
        }
    }

    protected override void OnCreated() => Add(new DialogFrame
    {
        Icon = "trophy", Title = new Localizer("league.title"),
        Children =
        [
            current,
            new Panel { Style = Plates.Tray, Padding = 24, Children = [tiers] },
            new Localizer("league.rules") { Style = TextStyles.Soft, MaxWidth = 1170 },
        ],
    });

    static Panel Badge(int level, Gradient colors, bool isSelected) => new()
    {
        Height = 78, Padding = new(12, 0),
        Style = isSelected ? Plates.Button(Palette.Orange) : Plates.Groove,
        Children =
        [
            new Row
            {
                Spacing = 12,
                Children =
                [
                    new Panel
                    {
                        Style = Plates.Filling(colors), Width = 54, Height = 54, AlignY = Align.Center,
                        Children = [new Localizer { Shows = level, Style = TextStyles.On(colors, 30) }],
                    },
                    new Localizer
                    {
                        Shows = LeagueLabelConfig.NameOf(level), Grow = 1, MaxLines = 1,
                        Style = isSelected ? TextStyles.On(Palette.Orange, 30) : TextStyles.Body,
                    },
                ],
            },
        ],
    };
}
