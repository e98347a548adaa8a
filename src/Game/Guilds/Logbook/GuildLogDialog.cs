/*
 * Shows the guild's log as a list that grows in two ways: by pages requested from the server, and
 * by entries pushed while the dialog is open. Both go through UpdateScrollerDataAsync, which turns
 * entries into rows by way of GuildLogTypeAssets and rebuilds the scroller's items. The rows and
 * the paging state last from enabling to disabling, so work that waits takes a token before the
 * wait and drops its result once the dialog is disabled.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds.Emblems;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Logbook;

/// <summary>The guild's level, its notice for members, and what has happened in it, newest first.</summary>
sealed class GuildLogDialog : View<bool>
{
    readonly Localizer level = new() { Style = TextStyles.Heading, MaxLines = 1 };
    readonly GuildLogScroller scroller = new();
    readonly Dictionary<long, GuildLogData> rows = [];
    bool isLastPage;

    /// <summary>The oldest entry of all pages so far, shown or not; 0 before the first.</summary>
    long lastMessageId;

    IGuildService Guilds => Get<IGuildService>();

    protected override void OnCreated()
    {
        var guild = new Column { Width = 240, Spacing = 6, Children = [new OwnGuildEmblem(150), level] };
        var notice = new GuildLogDialogDescription { Grow = 1, AlignY = Align.Center };
        Add(new DialogFrame
        {
            Width = 1290, Icon = "book", Title = new Localizer("guildLog.title"),
            Children =
            [
                new Row { Spacing = 24, Children = [guild, notice] },
                new Panel { Style = Plates.Tray, Height = 540, Children = [scroller] },
            ],
        });
    }

    protected override void OnEnabled()
    {
        Listen<GuildUpdatedEvent>(_ => ShowGuild());
        // Pushed entries leave lastMessageId and isLastPage alone, so the next request still
        // continues from the oldest page loaded.
        Listen<GuildLogUpdatedEvent>(pushed => InBackground(() => UpdateScrollerDataAsync(pushed.LogParams)));
        ShowGuild();
        InBackground(SetupAsync);
    }

    protected override void OnDisabled()
    {
        // Without this reset, a dialog that is enabled again would ask for entries older than its
        // last page instead of the newest ones.
        rows.Clear();
        isLastPage = false;
        lastMessageId = 0;
    }

    async Task SetupAsync()
    {
        var open = UntilDisabled;
        await Guilds.GetGuildInfoAsync();
        if (open.IsCancellationRequested) return;

        var isLoaded = await Get<IPlayerRequests>().TryAsync(RequestLogsAsync());
        if (open.IsCancellationRequested) return;
        if (!isLoaded) UpdateScroller(); // Its last row asks again.
        if (Guilds.IsPlayerInGuild) return;
        Log.Error<GuildLogDialog>("Tried to setup GuildLogDialog but player is not in a guild!");
        CompleteWithDefault();
    }

    void ShowGuild()
    {
        // Runs on GuildUpdatedEvent too, so the dialog closes once an update leaves the player
        // without a guild.
        if (Guilds.CurrentGuild is { } guild) level.Shows = CreateText("guildLog.level", guild.Level);
        else CompleteWithDefault();
    }

    async Task RequestLogsAsync()
    {
        var open = UntilDisabled;
        var page = await Get<INetworkService>()
            .SendNetworkMessageAsync(new GuildLogInfoRequest { LastMessageId = lastMessageId }, isShared: true);
        if (open.IsCancellationRequested) return;

        // Counts the button row too. With 20 entries shown there are 21 items; 20 older ones make
        // 41, and the list scrolls to 21/41, about 0.51. For the first page it is 0, the start of
        // the list. The button row also keeps the divisor below at 1 or more.
        var lastDataAmount = lastMessageId == 0 ? 0 : scroller.Items.Count;
        // Set before the merge, since UpdateScroller copies it into the button row.
        isLastPage = page.IsLastPage;
        if (page.Logs.Count > 0) lastMessageId = page.Logs.Min(entry => entry.Id);
        await UpdateScrollerDataAsync(page.Logs);

        // About where the earlier rows end.
        if (!open.IsCancellationRequested) scroller.ScrollShare = (float)lastDataAmount / scroller.Items.Count;
    }

    /// <summary>Rows are kept by id, so merges that overlap while they wait for names lose nothing.</summary>
    async Task UpdateScrollerDataAsync(IEnumerable<GuildLogParam> entries)
    {
        var open = UntilDisabled;
        var texts = new GuildLogTypeAssets(Stage.Tools);
        foreach (var entry in entries)
        {
            // This may wait for names from the server, so the dialog can be disabled between two
            // entries. Going on would put old rows into the cleared dictionary.
            var sentence = await texts.TryGetDescriptionLocaParamsAsync(entry);
            if (open.IsCancellationRequested) return;

            if (sentence is not null)
                rows[entry.Id] = new(entry.Id, entry.Time, sentence)
                {
                    Difficulty = GuildLogTypeAssets.GetDifficulty(entry),
                    ShowResourceContainer = entry.Type == GuildLogType.FundDonation,
                };
        }
        UpdateScroller();
    }

    void UpdateScroller() => scroller.Items =
    [
        .. rows.Values.OrderByDescending(row => (row.TimeStamp, row.Id)),
        new(-1, -1, null) { IsLastPage = isLastPage, OnShowMoreButtonPressedTask = OnShowMoreButtonPressedTask },
    ];

    Task OnShowMoreButtonPressedTask() => Get<IPlayerRequests>().TryAsync(RequestLogsAsync());
}
