/*
 * Shows one tournament in a dialog of three columns: standing, threshold gifts, and a tray for the
 * ranking or the hint on how to get one. OnCreated lays the widgets out from the balancing of the
 * dialog's kind, still without figures. ShowEventStatusAsync then resolves the run to a
 * tournament, starts the countdown, waits for the event's details and keeps its task open until
 * the dialog ends. SetFakeEvent makes its lines up instead. Both finish in SetEventStatus, which
 * spreads one league, one score and one list of lines over the widgets held in fields.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Ui;

/// <summary>A running tournament: league, time left and points, the bar of gifts, and the ranking.</summary>
public sealed class TournamentDialog(TournamentKind kind) : View<bool>
{
    readonly EventTimerDisplay timer = new() { AlignX = Align.Center };
    readonly Localizer points = new() { Style = TextStyles.Number with { Size = 48 }, MaxLines = 1 };
    readonly ThresholdRewardWidget thresholds = new() { Grow = 1 };
    /// <summary>
    /// Starts hidden, like unlockInfo in the same tray, so the tray stays empty until
    /// SetEventStatus has figures to go by.
    /// </summary>
    readonly TournamentRankingScrollerController ranking = new(kind) { Padding = 18, Active = false };
    readonly TournamentRankingGroupUnlockInfoWidget unlockInfo = new(TournamentModels.BuildingOf(kind));

    /// <summary>
    /// Looked up at each use and not kept, so a later read gets whatever balancing is current by
    /// then.
    /// </summary>
    DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>Fills the open dialog, and ends when it closes; at once if there is nothing to show.</summary>
    public async Task ShowEventStatusAsync(EventParam run)
    {
        var events = Get<IEventService>();
        // TournamentOf comes last because it logs an error when it finds nothing: a closed dialog
        // or a run that is no longer active ends here without a log line.
        if (Ended.IsCompleted || !events.IsEventParamActive(run) || TournamentOf(run) is not { } tournament) return;
        // Set before the request, so the countdown doesn't have to wait for the details. EventOf
        // can't give null here, since TournamentOf has just found a type for the same run.
        timer.UpdateEventToDisplayTimerFor(Design.EventOf(run)!);
        // Listening begins before the request, so a run that ends during the wait closes the
        // dialog too, and the check after the wait then stops the filling. The ids are compared
        // because the end of another event must leave this dialog open.
        Listen<EventEndedEvent>(ended =>
        {
            if (ended.EventParam.EventId == run.EventId) CompleteWithDefault();
        });
        var league = GetLeagueLevelForEvent(tournament);
        var details = await events.RequestEventDetailsAsync(run.EventId);
        // The player may have closed the dialog during the wait.
        if (Ended.IsCompleted) return;
        // Details without points, as for a player who has none yet, fall back to the league read
        // above and to the default score. The league has to be right even then, since the
        // threshold steps are looked up by it.
        var own = details.Points ?? new() { Level = league };
        SetEventStatus(own.Level, own.Points, details.Ranking?.Position ?? [], tournament);
        await Ended;
    }

    /// <summary>Fills the open dialog with a made-up guild tournament.</summary>
    public void SetFakeEvent(int numberOfRankingEntries, int league, int currentPoints)
    {
        if (Design.Tournaments.Find(TournamentType.Guild) is not { } tournament) return;
        // Ranks run from 1 and points fall by 500 a rank: 99500 for the first, 98500 for the
        // third. The third line takes the id of the player's own guild, so that the highlighted
        // style can be seen too; without a guild it keeps the id 3. Zero entries give an empty
        // list, which hides the ranking, and a negative number throws in Range.
        var lines = Enumerable.Range(1, numberOfRankingEntries).Select(i => new RankingParam
        {
            Id = i == 3 ? Get<IGuildService>().CurrentGuild?.GuildId ?? i : i,
            Level = 1, Name = $"DummyGuild{i}", Rank = i, Points = 100000 - 500 * i,
        });
        SetEventStatus(league, currentPoints, [.. lines], tournament);
    }

    /// <summary>
    /// Places the widgets from the fields, which SetEventStatus writes to later. Nothing here
    /// depends on a run, so the frame can stand while the details are still on their way.
    /// </summary>
    protected override void OnCreated()
    {
        var service = Stage.Tools.TournamentOf(kind);
        var type = service.TournamentBalancingAsset;
        var hint = new Localizer("tournament.holdBar") { Style = TextStyles.Small, MaxWidth = 330, MaxLines = 2 };
        Add(new DialogFrame
        {
            Icon = type.Icon, Title = new Localizer(type.NameKey()),
            Children =
            [
                new Row
                {
                    Height = 780, Spacing = 21,
                    Children =
                    [
                        Standing(type, service.Tournament.PointsDefinition),
                        new Column { Spacing = 12, Children = [thresholds, hint] },
                        new Panel { Style = Plates.Tray, Width = 720, Children = [ranking, unlockInfo] },
                    ],
                },
            ],
        });
    }

    /// <summary>
    /// The left column. The timer and the points label are the shared fields, so they can be
    /// updated after this has returned.
    /// </summary>
    Column Standing(EventType type, PointsDefinition definition) => new()
    {
        Width = 339, Spacing = 18,
        Children =
        [
            new Panel { Style = Plates.Stage, Height = 315, Children = [new LeagueEmblem(kind, 195)] },
            timer,
            new Localizer(type.DescriptionKey()) { Style = TextStyles.Soft, Grow = 1 },
            new Panel
            {
                Style = Plates.Field, Padding = 15,
                Children =
                [
                    new Column
                    {
                        Children =
                        [
                            new Localizer(definition.TitleKey) { Style = TextStyles.Small, MaxLines = 1 },
                            new Caption { Icon = definition.Icon, IconSize = 69, Label = points },
                        ],
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// Raises a level below 1 to 1, so a player who hasn't been placed yet is shown the first
    /// league.
    /// </summary>
    int GetLeagueLevelForEvent(TournamentType tournament) =>
        Math.Max(1, Stage.Tools.TournamentOf(tournament.Kind).LeagueLevel);

    /// <summary>
    /// The ranking goes by whether there are lines, the unlock hint by points against a threshold;
    /// neither looks at the other. A league that isn't found gives an empty list of steps: the
    /// gifts get no steps, and the hint stays as it was.
    /// </summary>
    void SetEventStatus(int league, int currentPoints, IReadOnlyList<RankingParam> lines, TournamentType tournament)
    {
        ranking.Active = lines.Count > 0;
        if (ranking.Active)
            ranking.SetData(new TournamentRankingDataFactory(Stage.Tools)
                .GetTournamentRankingEntryData(lines, tournament.Id, league, addRewardGroupRankingEntries: true));
        var steps = tournament.FindLeague(league)?.Threshold ?? [];
        points.Shows = currentPoints;
        thresholds.SetRewards(steps, currentPoints);
        unlockInfo.UpdateUnlockInfo(steps, currentPoints, tournament.GetRankedAtThreshold);
    }

    /// <summary>
    /// Null makes ShowEventStatusAsync end at once.
    /// </summary>
    TournamentType? TournamentOf(EventParam run)
    {
        var type = Design.EventOf(run);
        if (type is not null && Design.TournamentOf(type) is { } tournament) return tournament;
        // The order of the arms tells three failures apart: no event for the balancing id, an
        // event of another kind, and, as what is left, a tournament event without a tournament
        // record.
        Log.Error<TournamentDialog>(type switch
        {
            null => $"Did not find event with balancingId {run.BalancingId}",
            { Kind: not EventKind.Tournament } =>
                $"Event with balancingId {run.BalancingId} is not a tournament, but {type.Kind}",
            _ => $"Did not find tournament balancing with id {type.EventTypeId?.Id}",
        });
        return null;
    }
}
