/*
 * Checks the leaderboard from its bare window of rows up to the dialog a player scrolls and
 * searches. The two theories use a LeaderboardWindow alone, with ranks written as "first-last".
 * The others call Open, which starts an island with neighbours and returns once rows are shown;
 * the caller disposes of that island. Requests are answered while the island runs, so these tests
 * wait for a visible result before the next step.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Leaderboards;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Profile;

public sealed class LeaderboardTests
{
    /// <summary>
    /// A page that touches or overlaps the held ranks is joined to them and the result is true;
    /// after a gap it replaces them and the result is false, as with 900-1000 and 1-100. Rows are
    /// dropped at the end away from the page. With 301-500 held and 220-319 put in front, ranks
    /// 301-319 come twice but are held once, and 401-500, as many as the page has, go: 220-400 is
    /// left.
    /// </summary>
    [Theory]
    [InlineData("", "1-100", false, "1-100", false)]
    [InlineData("1-100", "101-200", false, "1-200", true)]
    [InlineData("1-200", "201-300", false, "101-300", true)]
    [InlineData("1-200", "201-230", false, "31-230", true)]
    [InlineData("101-200", "150-249", false, "101-249", true)]
    [InlineData("301-500", "220-319", true, "220-400", true)]
    [InlineData("101-200", "1-100", true, "1-200", true)]
    [InlineData("900-1000", "1-100", true, "1-100", false)]
    public void The_window_slides_along_and_holds_each_rank_once(
        string held, string page, bool isInFront, string expected, bool isJoined)
    {
        var window = new LeaderboardWindow { Rows = Rows(held) };
        Assert.Equal(isJoined, window.AddNewData(Rows(page), isInFront));
        Assert.Equal(Rows(expected), window.Rows);
    }

    /// <summary>
    /// The ranking ends at 230, so nothing follows 131-230, and nothing precedes a window that
    /// begins at 1. Upward the start is counted from the last visible rank and not from the window:
    /// 210 - 100 = 110. A page of 100 from there ends at 209 and overlaps the held 201-230.
    /// </summary>
    [Theory]
    [InlineData("1-200", true, 201)]
    [InlineData("131-230", true, null)]
    [InlineData("1-100", false, null)]
    [InlineData("201-230", false, 110)]
    public void The_next_page_begins_where_the_window_ends(string held, bool isDownward, int? start)
    {
        var window = new LeaderboardWindow { Rows = Rows(held), MaxRankingSize = 230 };
        Assert.Equal(start, window.IsMoreDataAvailableInScrollDirection(isDownward)
            ? window.GetStartRankToRequest(isDownward, lastVisibleRank: 210)
            : null);
    }

    [Fact]
    public void The_own_row_is_pinned_until_it_is_in_sight_and_a_search_marks_its_find()
    {
        using var island = Open(out var board);
        var own = board.Find<LeaderboardOwnEntryHandler>()!;
        island.Player.Until(() => own.Pinned is not null, what: "the pinned row");
        // Kept now, because the pinned row is gone once the real one is in sight.
        var rank = own.Pinned!.Data!.Rank;
        Assert.Equal(island.Get<IPlayerService>().PlayerId.Current, own.Pinned.Data.Id);

        island.Player.Click(own.All<Button>().Single());
        island.Player.Until(() => own.Pinned is null, what: "the own row");
        Assert.InRange(rank, board.VisibleRanks.First, board.VisibleRanks.Last);

        island.Player.Click(own.Find<LeaderboardGoToTopIndicator>()!);
        island.Player.Until(() => board.VisibleRanks.First == 1, what: "the top");

        var wanted = board.Rows[30];
        island.Player.Click(island.Player.Find<LeaderboardSearchInput>()!);
        // Typed in capitals, so the search has to find the name whatever its case.
        island.Player.Type(wanted.Name.ToUpperInvariant());
        island.Player.Click(island.Player.Wait<LeaderboardSearchResultCellView>(cell => cell.Item == wanted.Name));
        Assert.Equal(wanted, island.Player.Wait<LeaderboardEntryCellView>(row => row.IsSearched).Data);

        var next = board.Rows[31];
        island.Player.Click(island.Player.Find<LeaderboardSearchInput>()!);
        // From here to the Enter key the player doesn't wait for work outside the game, so Enter
        // may come before the search has its answer. The find must be marked all the same.
        island.Player.WaitsForOutsideWork = false;
        island.Player.Type(next.Name);
        island.Player.Press(Key.Enter);
        island.Player.WaitsForOutsideWork = true;
        island.Player.Wait<LeaderboardEntryCellView>(row => row.IsSearched && row.Data == next);
    }

    [Fact]
    public void Who_has_no_name_yet_is_found_by_the_one_that_others_read()
    {
        using var island = Open(out _);
        var player = island.Get<IPlayerService>();
        // The default name depends on the language, so the search text below is the German one, in
        // small letters and with the player's id. The result must still carry the name as the
        // player's own game shows it.
        Assert.True(island.Get<ILocalizationService>().TrySetLanguage("de"));
        island.Player.Click(island.Player.Find<LeaderboardSearchInput>()!);
        island.Player.Type($"insulaner {player.PlayerId.Current}");
        island.Player.Wait<LeaderboardSearchResultCellView>(cell => cell.Item == player.PlayerName.Current);
    }

    [Fact]
    public void Scrolling_loads_more_and_a_page_that_fails_keeps_the_rows()
    {
        using var island = Open(out var board);
        var list = board.Find<RecyclingList<LeaderboardEntryCellViewData>>()!;
        island.Finish(island.Start(async () =>
        {
            // Jumping to the last loaded name brings in a window that no longer begins at rank 1,
            // so there is a page before it left to load.
            await board.FocusLeaderboardAsync(board.Rows[^1].Name);
            return true;
        }));
        var rows = board.Rows;
        Assert.True(rows[0].Rank > 1);

        island.Wire.IsOpen = false;
        island.Wire.Cut();
        // Close to the upper end of the list, which asks for the page before; with the wire closed
        // that request must fail.
        list.Scroll = 100;
        island.Player.Until(() => !island.Errors.IsEmpty, what: "the failure");
        island.Errors.Clear();
        // The very same list, not an equal copy: a failed page must leave the rows untouched.
        Assert.Same(rows, board.Rows);

        island.Wire.IsOpen = true;
        island.Connect();
        list.Scroll = 50;
        island.Player.Until(() => board.Rows[0].Rank == 1, what: "the page before");
        island.Player.RunFor(.2);
        // The new rows were put in front, yet the row that used to be first is still the first in
        // sight. The scroll position has to grow with the list, or the view would jump to other
        // ranks.
        Assert.Equal(rows[0].Rank, board.VisibleRanks.First);
    }

    [Fact]
    public void Of_two_regions_chosen_quickly_only_the_last_is_shown()
    {
        using var island = Open(out var board);
        // Both events are sent without running the island in between, so the second choice comes
        // before the first can be shown. Rows for "INT" that arrive late must not replace those
        // for "euw".
        foreach (var region in new[] { "INT", "euw" })
        {
            island.Get<ISaveService>().Set(SaveKeys.LeaderboardRegion, region);
            island.Events.SendEvent(new LeaderboardRegionUpdatedEvent());
        }
        island.Player.RunFor(1);
        // Needed because Assert.All passes on an empty list.
        Assert.NotEmpty(board.Rows);
        Assert.All(board.Rows, row =>
            Assert.Equal(CountryRegion.EUW, TestIsland.Design.Countries[row.CountryCode].Region));
    }

    [Fact]
    public void The_own_row_shows_what_was_changed_in_the_profile()
    {
        using var island = Open(out var board);
        var own = board.Find<LeaderboardOwnEntryHandler>()!;
        island.Player.Until(() => own.Pinned is not null, what: "the pinned row");
        // The pinned row's button scrolls to the real one, which is then clicked to open the
        // profile.
        island.Player.Click(own.All<Button>().Single());
        island.Player.Until(() => own.Pinned is null, what: "the own row");
        island.Player.RunFor(.5);
        island.Player.Click(island.Player.Wait<LeaderboardEntryCellView>(row => row.Data!.IsOwnEntry));
        var profile = island.Player.Wait<PlayerProfileDialog>();
        island.Player.Wait<CountrySelector>();
        // Changes the country by a direct request instead of through the selector, so the row can
        // learn of it only from the player's changed data.
        island.Ask(new ChangePlayerCountryCodeRequest { CountryCode = "PT" });
        profile.CompleteWithDefault();

        island.Player.Wait<LeaderboardEntryCellView>(row => row.Data is { IsOwnEntry: true, CountryCode: "PT" });
        // The row was renewed in place: it is still in sight, so nothing is pinned again.
        Assert.Null(own.Pinned);
    }

    static TestIsland Open(out LeaderboardEntryScrollerController board)
    {
        var island = new TestIsland(sample: 7, neighbours: true);
        // The neighbours come some seconds after the start; opened sooner, the board would lack
        // their rows.
        island.Player.RunFor(6);
        island.Player.Click(island.Player.Ui.FindControl("leaderboard.button")!);
        board = island.Player.Wait<LeaderboardEntryScrollerController>(shown => shown.Rows.Count > 0);
        island.Player.RunFor(.5);
        return island;
    }

    /// <summary>
    /// "101-200" gives Range(101, 100), one row for each rank with the rank as its id too. Text
    /// that doesn't split into two parts at '-' gives no rows. Expected rows are made anew, so the
    /// tests compare them by value.
    /// </summary>
    static LeaderboardEntryCellViewData[] Rows(string ranks) => ranks.Split('-') is [var first, var last]
        ? [.. Enumerable.Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1)
            .Select(rank => new LeaderboardEntryCellViewData(rank, rank, "", 1, 0, false, "", default))]
        : [];
}
