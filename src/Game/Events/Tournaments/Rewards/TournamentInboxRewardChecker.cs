/*
 * Listens for pushed inbox messages and starts the reward dialogs of one series in the background.
 * The listener and the two public methods share a pair of Refreshers, one for thresholds and one
 * for rankings. The pushed titles update the league and decide which Refresher runs; what it shows
 * is read afresh from the inbox.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Rewards;

/// <summary>Turns the letters of one series into its league and its reward dialogs.</summary>
sealed class TournamentInboxRewardChecker
{
    readonly Refresher thresholds, rankings;

    public TournamentInboxRewardChecker(
        ITournamentService tournament, Stage stage,
        InboxMessageType thresholdRewardMessageType, InboxMessageType rankingRewardMessageType)
    {
        var inbox = stage.Tools.Get<IInboxService>();
        thresholds = ShowingOf(tournament.ShowThresholdRewardsAsync,
            title => title.MessageType == thresholdRewardMessageType);
        // Ranking messages stay in the inbox once their prizes are claimed, so without the check
        // for attachments old results would be shown again.
        rankings = ShowingOf(tournament.ShowRankingRewardsAsync,
            title => title.MessageType == rankingRewardMessageType
                && title.AttachmentState == InboxMessageAttachmentStateType.ContainsAttachments);
        stage.Events.AddListener<InboxMessagePushedEvent>(OnInboxMessagesPushed);

        void OnInboxMessagesPushed(InboxMessagePushedEvent pushed)
        {
            var titles = pushed.PushedMessageTitleParams;
            Guard.InBackground(() => tournament.UpdateLeagueLevelFromMessages(titles));
            if (inbox.DoMessagesIncludeType(titles, thresholdRewardMessageType))
                Guard.InBackground(ShowThresholdRewardsAsync);
            if (inbox.DoMessagesIncludeType(titles, rankingRewardMessageType))
                Guard.InBackground(ShowRankingRewardsAsync);
        }

        Refresher ShowingOf(
            Func<IReadOnlyList<InboxMessageTitleParam>, Task> showAsync, Func<InboxMessageTitleParam, bool> isWaiting)
        {
            return new(async () =>
            {
                if (Waiting().Count == 0) return;
                await stage.Tools.Get<IPlayerActivity>().UntilFreeAsync();
                // Asked again because the inbox may have changed during the wait; the list from
                // before could name messages that are gone.
                await showAsync(Waiting());
            });

            IReadOnlyList<InboxMessageTitleParam> Waiting() => inbox.GetInboxMessageTitles(isWaiting);
        }
    }

    public Task ShowThresholdRewardsAsync() => thresholds.RunAsync();

    public Task ShowRankingRewardsAsync() => rankings.RunAsync();
}
