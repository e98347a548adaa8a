/*
 * Builds the dialog with one tab for players and one for guilds, and picks the tab to open on.
 * OnCreated makes both tabs, then asks GetTabToSelect, which follows the caller's choice or else
 * the island in view. Each tab builds its page from a board, a search field that is given this
 * board, and a region selector.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

public enum LeaderboardDialogTabType { Automatic, PlayerLeaderboard, GuildLeaderboard }

/// <summary>The rankings of players and of guilds.</summary>
/// <param name="preselected">Left to itself, it opens on the guilds when their island is in sight.</param>
public sealed class LeaderboardDialog(LeaderboardDialogTabType preselected = LeaderboardDialogTabType.Automatic)
    : View<bool>
{
    protected override void OnCreated()
    {
        LeaderboardDialogTab[] all =
        [
            new(LeaderboardType.Player, "person", "leaderboard.players"),
            new(LeaderboardType.Guild, "guild", "leaderboard.guilds"),
        ];
        var tabs = new Tabs(all) { Grow = 1 };
        Add(new DialogFrame
        {
            Width = 1260, Height = 930, Icon = "trophy", Title = new Localizer("leaderboard.title"), Children = [tabs],
        });
        // The index relies on the order of the array above, where the guilds come second. For the
        // players nothing is selected, which leaves the tabs as they start.
        if (GetTabToSelect() == LeaderboardDialogTabType.GuildLeaderboard) all[1].SelectTab();
    }

    LeaderboardDialogTabType GetTabToSelect()
    {
        if (preselected != LeaderboardDialogTabType.Automatic) return preselected;
        var grounds = Get<IBalancingDataService>().Current.BuildingGrounds;
        // An island that isn't found among the building grounds fails the pattern as well, so the
        // players' board is the fallback.
        return grounds.Find(new(Get<ITidewoodGlobalsService>().ActiveIslandViewId)) is { IsGuildOwned: true }
            ? LeaderboardDialogTabType.GuildLeaderboard
            : LeaderboardDialogTabType.PlayerLeaderboard;
    }
}

/// <summary>A board with its search and its choice of regions.</summary>
sealed class LeaderboardDialogTab : Tab
{
    public LeaderboardDialogTab(LeaderboardType type, string icon, string name) : base(icon, new Localizer(name)) =>
        Page = () =>
        {
            // Made before the search field, which takes it as an argument; the search results then
            // share a node with it.
            var board = new LeaderboardEntryScrollerController(type);
            var search = new LeaderboardSearchInput(type, board) { Grow = 1 };
            return new Column
            {
                Spacing = 18,
                Children =
                [
                    new Row { Spacing = 18, Children = [search, new LeaderboardRegionSelector { Width = 450 }] },
                    new UiNode { Grow = 1, Children = [board, search.SearchResultContainer] },
                ],
            };
        };
}
