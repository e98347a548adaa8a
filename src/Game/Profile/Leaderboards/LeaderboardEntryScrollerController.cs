/*
 * Loads a leaderboard page by page and shows it in a recycling list, with a spinner, a notice, a
 * retry button and the own entry's handler. Enabling it, a change of region or a retry goes
 * through Restart; scrolling, searching, jumping to the top and returning from the own profile can
 * make further requests. They all pass through LoadAsync, which numbers the requests, shows what
 * the latest brings and leaves the rest to EndLoading. The rows live in the window, and list.Items
 * has to be set from them after each change.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

/// <summary>One board as a list that loads further pages as the player scrolls.</summary>
sealed class LeaderboardEntryScrollerController : UiNode
{
    /// <summary>The share of the list, from either end, within which the next page is asked for.</summary>
    const float LoadDataThreshold = .05f;

    const float Gap = 9;

    readonly LeaderboardType type;
    readonly LeaderboardWindow window = new();
    readonly RecyclingList<LeaderboardEntryCellViewData> list;
    readonly LeaderboardOwnEntryHandler ownEntry;
    readonly Spinner spinner = new(120) { Active = false };
    readonly Localizer notice = new() { Style = TextStyles.Soft with { Size = 32 } };
    readonly Button retry = new() { Label = new Localizer("leaderboard.retry"), AlignX = Align.Center, Active = false };
    /// <summary>
    /// Made in OnCreated, as it needs the stage's tools, so nothing may be requested before that.
    /// </summary>
    LeaderboardEntryRequestHandler requests = null!;
    IOwnEntryChecker ownEntryChecker = null!;
    (int First, int Last) lastKnownVisibleRanks;
    float lastScroll;
    /// <summary>
    /// Raised by each load, and also by Restart and OnDestroyed to make running loads out of date.
    /// </summary>
    int latestRequest;

    public LeaderboardEntryScrollerController(LeaderboardType type)
    {
        this.type = type;
        var cell = new CellTemplate<LeaderboardEntryCellViewData>(
            () => new LeaderboardEntryCellViewContainer(HandleLeaderboardCellClickAsync));
        list = new() { Template = _ => cell, Padding = 15, Spacing = Gap };
        list.Scrolled += OnScrolled;
        retry.Action = Restart;
        const float buttonRoom = LeaderboardOwnEntryHandler.ButtonRoom;
        var status = new Column { Align = Align.Center, Spacing = 21, Children = [notice, retry] };
        Children =
        [
            new Panel { Style = Plates.Tray, Margin = new(0, 0, buttonRoom, 0), Children = [list, status, spinner] },
            new ScrollBar(list) { AlignX = Align.End, Margin = new(0, 150, 36, 150) },
            ownEntry = new(HandleLeaderboardCellClickAsync, FocusLeaderboardAsync, GoToTopAsync),
        ];
    }

    public IReadOnlyList<LeaderboardEntryCellViewData> Rows => window.Rows;

    /// <summary>Both -1 without rows.</summary>
    public (int First, int Last) VisibleRanks => list.Visible is var (first, last) && first <= last && last < Rows.Count
        ? (Rows[first].Rank, Rows[last].Rank)
        : (-1, -1);

    /// <summary>
    /// The spinner is the only record of a running load: LoadAsync turns it on, and EndLoading off.
    /// </summary>
    bool IsRequestingData => spinner.Active;

    string Region => LeaderboardRegions.GetLeaderboardRegion(Get<ISaveService>());

    /// <summary>Forgets everything and begins at rank 1.</summary>
    void Restart()
    {
        latestRequest++;
        ownEntry.Forget();
        // The default of (0, 0) matches neither real ranks, which begin at 1, nor the (-1, -1) of
        // an empty list, so the next check of the own entry can't be skipped.
        lastKnownVisibleRanks = default;
        list.Items = window.Rows = [];
        InBackground(() => UpdateLeaderboardAsync(startRank: 1, isInFront: false));
    }

    /// <summary>Shows the rows around a name. If it isn't on the board, says so and stays where it is.</summary>
    public Task FocusLeaderboardAsync(string name) => LoadAsync(
        requests.GetLeaderboardAroundNameAsync(name, LeaderboardWindow.SingleRequestSize, Region),
        async section =>
        {
            // Of several namesakes, the server means the one in the middle.
            var middle = section.Rows.ElementAtOrDefault(section.Rows.Count / 2);
            // With 5 rows the middle has index 2. If another name stands there, the last row with
            // the wanted name is taken, and null if there is none.
            var found = middle?.Name == name ? middle : section.Rows.LastOrDefault(row => row.Name == name);
            if (found is null)
            {
                Say("leaderboard.notFound");
                return;
            }
            list.Items = window.Rows = section.Rows;
            var index = window.IndexOfRank(found.Rank);
            // Index 10 of 41 rows gives 10 / 40 = 0.25. Max avoids a division by zero when the
            // section has a single row.
            list.ScrollShare = (float)index / Math.Max(1, Rows.Count - 1);
            await Stage.Loop.NextFrame();
            await Stage.Loop.EndOfFrame();
            // The own row keeps its orange. The cell's item is compared because the list may have
            // moved on or been filled anew during the wait.
            if (!found.IsOwnEntry && list.CellAt(index) is LeaderboardEntryCellViewContainer cell && cell.Item == found)
                cell.View.SetSearchedState();
        });

    protected override void OnCreated()
    {
        if (type == LeaderboardType.Unknown)
            Log.Error<LeaderboardEntryScrollerController>($"No own entry checker defined for leaderboard type {type}");
        ownEntryChecker = type == LeaderboardType.Guild
            ? new GuildOwnEntryChecker(Stage.Tools)
            : new PlayerOwnEntryChecker(Stage.Tools);
        requests = new(Stage.Tools, type, ownEntryChecker);
    }

    protected override void OnEnabled()
    {
        Listen<LeaderboardRegionUpdatedEvent>(_ => Restart());
        Restart();
    }

    protected override void OnDestroyed()
    {
        // Running loads then find their number out of date and no longer touch the list or the
        // spinner.
        latestRequest++;
        ownEntry.Forget();
    }

    async Task HandleLeaderboardCellClickAsync(LeaderboardEntryCellViewData row)
    {
        await new ProfileDialogOpener(Stage, openGuildProfile: type == LeaderboardType.Guild).ShowProfileAsync(row.Id);
        // Name, picture and country are changed there.
        if (row.IsOwnEntry && !IsDestroyed) await ReloadAsync();
    }

    /// <summary>Asks anew for the own entry and the rows in sight, which stay where they are.</summary>
    Task ReloadAsync()
    {
        // Starts half a request above the first row in sight, to take in rows on both sides.
        // Without rows First is -1, and Max makes it rank 1.
        var startRank = Math.Max(1, VisibleRanks.First - LeaderboardWindow.SingleRequestSize / 2);
        return LoadAsync(
            requests.GetLeaderboardEntriesAsync(LeaderboardWindow.SingleRequestSize, startRank, Region),
            page =>
            {
                ownEntry.Forget();
                lastKnownVisibleRanks = default;
                var fresh = page.Rows.ToDictionary(row => row.Rank);
                window.MaxRankingSize = page.RankingSize;
                var held = Rows.Where(row => row.Rank <= page.RankingSize);
                // Rows are matched by rank: the page's row replaces the held one, a rank outside
                // the page keeps its old row, and ranks beyond the ranking's size fall away.
                list.Items = window.Rows = [.. held.Select(row => fresh.GetValueOrDefault(row.Rank, row))];
                return Task.CompletedTask;
            });
    }

    void OnScrolled()
    {
        var moved = list.Scroll - lastScroll;
        lastScroll = list.Scroll;
        if (IsRequestingData) return;
        var isDownward = moved > 0;
        var isNearEnd = isDownward ? list.ScrollShare >= 1 - LoadDataThreshold : list.ScrollShare <= LoadDataThreshold;
        if (moved != 0 && isNearEnd && window.IsMoreDataAvailableInScrollDirection(isDownward))
            InBackground(() =>
                UpdateLeaderboardAsync(window.GetStartRankToRequest(isDownward, VisibleRanks.Last), !isDownward));
        InBackground(UpdateOwnEntryAsync);
    }

    async Task GoToTopAsync()
    {
        if (!window.DoesDataIncludeRank1) await UpdateLeaderboardAsync(startRank: 1, isInFront: true);
        // Checked again because the load may have failed or been overtaken, and then row 0 isn't
        // rank 1.
        if (window.DoesDataIncludeRank1) await list.JumpToAsync(0);
    }

    Task UpdateLeaderboardAsync(int startRank, bool isInFront) => LoadAsync(
        requests.GetLeaderboardEntriesAsync(LeaderboardWindow.SingleRequestSize, startRank, Region),
        page =>
        {
            window.MaxRankingSize = page.RankingSize;
            return page.Rows is [] ? Task.CompletedTask : AddNewDataToExistingOneAsync(page.Rows, isInFront);
        });

    /// <summary>What is in sight stays where it is, and a fling goes on.</summary>
    async Task AddNewDataToExistingOneAsync(IReadOnlyList<LeaderboardEntryCellViewData> page, bool isInFront)
    {
        // Read before the window and the list change, since the correction below needs the old
        // place; a first rank of 0 stands for no rows.
        var (velocity, scroll, firstRank) = (list.Velocity, list.Scroll, Rows is [var first, ..] ? first.Rank : 0);
        var isJoined = window.AddNewData(page, isInFront);
        list.Items = window.Rows;
        // The same first rank means that no rows were put in front, so what is in sight hasn't
        // shifted.
        if (isJoined && Rows[0].Rank == firstRank) return;
        await list.JumpToAsync(0); // Lays the new rows out, so that the list can scroll as far as they reach.
        if (!isJoined) return;
        // Moves by the height of the rows put in front: if the first rank goes from 51 to 31, that
        // is 20 * (96 + 9) = 2100.
        list.Scroll = scroll + (firstRank - Rows[0].Rank) * (LeaderboardEntryCellView.RowHeight + Gap);
        list.Velocity = velocity;
    }

    /// <summary>Only the latest request counts. One that fails leaves the rows as they are.</summary>
    async Task LoadAsync(Task<LeaderboardPage?> request, Func<LeaderboardPage, Task> show)
    {
        var number = ++latestRequest;
        spinner.Active = true;
        notice.Shows = null;
        retry.Active = false;
        LeaderboardPage? page = null;
        try
        {
            page = await request;
            if (number == latestRequest && page is not null) await show(page);
        }
        finally
        {
            // An overtaken load leaves the spinner to its successor. The page is null both after a
            // null answer and after an exception in the request, so either counts as failed.
            if (number == latestRequest) EndLoading(hasFailed: page is null);
        }
    }

    void EndLoading(bool hasFailed)
    {
        spinner.Active = false;
        // Setting rows or jumping may have moved the list, and that must not pass for scrolling by
        // the player.
        lastScroll = list.Scroll;
        retry.Active = hasFailed && Rows is [];
        if (Rows is [])
            notice.Shows = LocalizerParams.CreateText(hasFailed ? "leaderboard.failed" : "leaderboard.empty");
        else if (hasFailed) Say("leaderboard.failed");
        InBackground(async () =>
        {
            // The new rows have their places after the next layout.
            await Stage.Loop.NextFrame(UntilDestroyed);
            await Stage.Loop.EndOfFrame(UntilDestroyed);
            await UpdateOwnEntryAsync();
        });
    }

    Task UpdateOwnEntryAsync()
    {
        // Scrolling calls this often; the own entry is looked at again only when the first or last
        // visible rank differs.
        if (VisibleRanks == lastKnownVisibleRanks) return Task.CompletedTask;
        lastKnownVisibleRanks = VisibleRanks;
        return ownEntry.UpdateOwnEntryAsync(lastKnownVisibleRanks, ownEntryChecker.GetName(), requests);
    }

    void Say(string key) =>
        Get<IFloatingTextService>().ShowText(list.WindowBounds.Center, LocalizerParams.CreateText(key));
}
