/*
 * Ranks the guild's members by the tournament points they have earned on the current cruise,
 * together with former members who completed a mission. When the dialog is enabled, it shows a
 * loading text and has a new factory gather the rows in the background. The factory refreshes the
 * guild, groups the successful missions by the member they were assigned to, looks up those who
 * have left, and sorts. The finished rows go to the list in one step, and the cells display them
 * without further lookups of missions or members.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

sealed record GuildPerformanceOverviewData(
    CustomizableProfilePictureData ProfilePictureData, string PlayerName, int CompletedTasks,
    int EarnedTournamentPoints, bool IsOwnEntry)
{
    /// <summary>
    /// Known only after sorting, so it is 0 until the factory copies the row with its place,
    /// counted from 1.
    /// </summary>
    public int Rank { get; init; }
}

/// <summary>Who has earned how much for the guild on this cruise.</summary>
sealed class GuildPerformanceOverviewDialog : View<bool>
{
    readonly RecyclingList<GuildPerformanceOverviewData, GuildPerformanceOverviewCellView> scroller =
        new() { Spacing = 9, Padding = 18 };
    readonly Localizer loading = new("cruise.loading") { Style = TextStyles.Soft };

    protected override void OnCreated()
    {
        Add(new DialogFrame
        {
            Width = 1080, Icon = "friends", Title = new Localizer("cruise.performance"), Spacing = 6,
            Children =
            [
                new Row
                {
                    Spacing = 15, Gather = Align.End, Padding = new(36, 0),
                    Children = [Heading("cruise.performance.missions"), Heading("cruise.performance.points")],
                },
                new Panel { Style = Plates.Tray, Height = 630, Children = [scroller, loading] },
            ],
        });

        static Localizer Heading(string key) =>
            new(key) { Style = TextStyles.Soft, Width = GuildPerformanceOverviewCellView.NumberWidth, MaxLines = 1 };
    }

    protected override void OnEnabled() => InBackground(async () =>
    {
        loading.Active = true;
        // Runs when the lambda is left, also by an exception, so that a failed request doesn't
        // leave the loading text standing.
        using var _ = new DisposeAction(() => loading.Active = false);
        scroller.Items = await new GuildPerformanceOverviewDataFactory(Stage.Tools).FillGuildPerformanceDataListAsync();
        scroller.Scroll = 0;
    });
}

sealed class GuildPerformanceOverviewDataFactory(Toolbox tools)
{
    /// <summary>All members, and former ones who have completed a mission; the best first.</summary>
    public async Task<List<GuildPerformanceOverviewData>> FillGuildPerformanceDataListAsync()
    {
        var guild = tools.Get<IGuildService>();
        // Without a guild the list is empty, and neither guild nor player data is requested.
        if (!guild.IsPlayerInGuild) return [];
        // Awaited before the members are read, so that they come from the refreshed guild. The
        // call's own result isn't needed.
        await guild.GetGuildInfoAsync();
        var members = tools.Get<IGuildMemberManagement>().GetCurrentGuildMembers();
        // Missions in other states count for nothing. A member without a success gets an empty
        // group from the lookup, and so a row with 0 missions instead of an error.
        var successes = tools.Get<ICruiseShipService>().CurrentMissions
            .Where(mission => mission.State == GuildMissionState.GuildMissionSuccess)
            .ToLookup(mission => mission.AssignedMemberId);

        var rows = members.Select(member => Row(member.PlayerId, member.Name, member.Visual)).ToList();
        // Finds those who have successes but are no longer members, each once. With successes by
        // 5, 7 and 7 and the members 5 and 6, only 7 is looked up.
        foreach (var id in successes.Select(each => each.Key).Except(members.Select(each => each.PlayerId)).ToList())
        {
            // The member list has no name or picture for someone who has left, so both come from
            // the lookup service.
            var former = await tools.Get<IPlayerInfoLookupService>().GetPlayerInfoAsync(id);
            rows.Add(Row(id, former.PlayerName, former.PlayerVisuals));
        }
        // Equal points are ordered by name, compared by character codes and not by the rules of a
        // language, and still get different ranks: 40, 25 and 25 points rank 1, 2 and 3.
        return
        [
            .. rows.OrderByDescending(row => row.EarnedTournamentPoints)
                .ThenBy(row => row.PlayerName, StringComparer.Ordinal)
                .Select((row, index) => row with { Rank = index + 1 }),
        ];

        // Shared by members and former ones, so that both are counted by the same rule. It reads
        // the lookup above, which must be built before the first call.
        GuildPerformanceOverviewData Row(long id, string name, PlayerVisualParam? visual) => new(
            new(visual), name, successes[id].Count(),
            tools.Get<IBalancingDataService>().Current.PointsOf(successes[id]),
            id == tools.Get<IPlayerService>().PlayerId.Current);
    }
}

sealed class GuildPerformanceOverviewCellView : ListCell<GuildPerformanceOverviewData>
{
    /// <summary>
    /// The dialog's headings use this width too; the columns stay in line only while both do.
    /// </summary>
    public const float NumberWidth = 150;

    readonly Panel plate = new() { Padding = new(18, 0), BlocksPointer = false };
    readonly CustomizableProfilePicture picture = new(66) { AlignY = Align.Center };
    readonly Localizer
        rank = new() { Width = 48, MaxLines = 1 },
        name = new() { Grow = 1, MaxLines = 1 },
        completedTasks = new() { Width = NumberWidth },
        points = new() { Width = NumberWidth };

    public GuildPerformanceOverviewCellView()
    {
        Height = 81;
        plate.Add(new Row { Spacing = 15, Children = [rank, picture, name, completedTasks, points] });
        Add(plate);
    }

    protected override void Fill(GuildPerformanceOverviewData row)
    {
        var text = row.IsOwnEntry ? TextStyles.On(Palette.Orange, 30) : TextStyles.Number;
        // Both cases set the plate and the text styles, as a reused cell may have shown the
        // player's own row before.
        plate.Style = new(row.IsOwnEntry ? Palette.Orange : Palette.Cream, 24);
        rank.Style = completedTasks.Style = points.Style = text;
        // Right for a name and not for a column of numbers, hence the changed alignment and
        // digits; the rest of the style stays that of the row.
        name.Style = text with { Align = TextAlign.Left, EvenDigits = false };
        rank.Shows = row.Rank;
        name.Shows = PlayerNames.ToText(row.PlayerName);
        completedTasks.Shows = row.CompletedTasks;
        points.Shows = row.EarnedTournamentPoints;
        picture.Setup(row.ProfilePictureData);
    }
}
