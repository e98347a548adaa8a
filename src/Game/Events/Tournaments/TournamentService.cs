/*
 * Holds the shared flow of a tournament series, while subclasses supply the texts, the league and
 * the way rewards are shown. The kind given to the constructor selects the tournament in the
 * design data, and the two message types tell its inbox letters apart. Initialize has to run
 * before the reward methods, since it creates the checker they use. League results arrive as
 * letters, and only the newest one may set the league.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Events.Tournaments.Rewards;
using Kestrel.Tidewood.Game.Events.Tournaments.Ui;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

/// <summary>What the three series have in common.</summary>
abstract class TournamentService(TournamentKind kind, InboxMessageType thresholdType, InboxMessageType resultType)
    : GameService, ITournamentService
{
    TournamentInboxRewardChecker inboxRewardChecker = null!;
    /// <summary>
    /// Kept between calls, so a late letter from an older tournament can't set the league back.
    /// </summary>
    int newestResultTime;

    public abstract string TournamentNotActiveLocaKey { get; }
    public abstract int LeagueLevel { get; }
    /// <summary>
    /// Each call of the returned function makes a new dialog.
    /// </summary>
    public Func<TournamentDialog> TournamentDialogViewAsset => () => new(kind);
    public EventType TournamentBalancingAsset => Design.EventOf(Tournament);
    public TournamentType Tournament => Design.TournamentOf(kind);

    protected IInboxService Inbox => Get<IInboxService>();
    /// <summary>
    /// Created at first use and then kept.
    /// </summary>
    protected TournamentDialogOpener DialogOpener => field ??= new(Stage.Tools, kind);

    public Task ShowThresholdRewardsAsync() => inboxRewardChecker.ShowThresholdRewardsAsync();

    public Task ShowRankingRewardsAsync() => inboxRewardChecker.ShowRankingRewardsAsync();

    public abstract Task ShowThresholdRewardsAsync(IReadOnlyList<InboxMessageTitleParam> eligibleMessageTitles);

    public abstract Task ShowRankingRewardsAsync(IReadOnlyList<InboxMessageTitleParam> eligibleMessageTitles);

    public abstract long GetBuffedPointReward(long baseValue);

    public abstract double GetTournamentPointsFactor(long happiness);

    /// <summary>
    /// Takes only the result letters of this series.
    /// </summary>
    public Task UpdateLeagueLevelFromMessages(IReadOnlyList<InboxMessageTitleParam> pushedMessages)
    {
        var results = pushedMessages.Where(title => title.MessageType == resultType);
        return Get<IInboxService>().TakeEachAsync(results, async title =>
        {
            // A letter that gives null fails the pattern and is skipped. With end times 100, 300
            // and 200, the first two set the league and the third is ignored. An equal time counts
            // as new, so the later letter wins.
            if (await ReadLeagueAsync(title.MessageId) is var (league, endTime) && endTime >= newestResultTime)
            {
                newestResultTime = endTime;
                SetLeague(league);
            }
        });
    }

    public bool TryGetActiveTournamentPointDefinition([NotNullWhen(true)] out PointsDefinition? points) =>
        new TournamentPointRewardActiveChecker(Stage.Tools, kind).TryGetActiveTournamentPointDefinition(out points);

    public async Task OpenTournamentDialogAsync()
    {
        var events = Get<IEventService>();
        // Without a running event the player gets a text at the pointer, and no dialog is opened.
        if (!events.TryGetActiveEventByBalancingId(TournamentBalancingAsset.Id, out var run))
        {
            await Get<IFloatingTextService>().ShowTextAsync(
                Get<IInputService>().PointerPosition, LocalizerParams.CreateText(TournamentNotActiveLocaKey));
            return;
        }
        await using var dialog = Get<IUiStackingService>().Open(TournamentDialogViewAsset());
        // The player may give up while an answer is on its way.
        var seen = Task.WhenAny(ShowAsync(dialog.Instance), dialog.Instance.Ended).Unwrap();
        // Whichever ends first, the loading or the dialog, ends this wait too. Unwrap hands on its
        // failure, so that TryAsync gets to see it.
        await Get<IPlayerRequests>().TryAsync(seen);

        async Task ShowAsync(TournamentDialog standings)
        {
            // Comes first, so if marking fails, the standings aren't loaded.
            await events.MarkEventAsSeenAsync(run.EventId);
            await standings.ShowEventStatusAsync(run);
        }
    }

    /// <summary>
    /// The checker takes this service itself, which a field initializer couldn't pass.
    /// </summary>
    protected override void Initialize() => inboxRewardChecker = new(this, Stage, thresholdType, resultType);

    /// <summary>The league after a result, and when its tournament ended. The letter stays unread.</summary>
    protected abstract Task<(LeagueParam League, int EndTime)?> ReadLeagueAsync(long messageId);

    protected abstract void SetLeague(LeagueParam league);
}
