using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Rewards;

/// <summary>Turns the letters of one series into its league and its reward dialogs.</summary>
sealed class TournamentInboxRewardChecker
{
    readonly Showing thresholds, rankings;

    public TournamentInboxRewardChecker(
        ITournamentService tournament, Stage stage,
        InboxMessageType thresholdRewardMessageType, InboxMessageType rankingRewardMessageType)
    {
        thresholds = new(stage.Tools, tournament.ShowThresholdRewardsAsync,
            title => title.MessageType == thresholdRewardMessageType);
        rankings = new(stage.Tools, tournament.ShowRankingRewardsAsync,
            title => title.MessageType == rankingRewardMessageType
                && title.AttachmentState == InboxMessageAttachmentStateType.ContainsAttachments);
        stage.Events.AddListener<InboxMessagePushedEvent>(OnInboxMessagesPushed);

        void OnInboxMessagesPushed(InboxMessagePushedEvent pushed)
        {
            var titles = pushed.PushedMessageTitleParams;
            var inbox = stage.Tools.Get<IInboxService>();
            Guard.InBackground(() => tournament.UpdateLeagueLevelFromMessages(titles));
            if (inbox.DoMessagesIncludeType(titles, thresholdRewardMessageType))
                Guard.InBackground(ShowThresholdRewardsAsync);
            if (inbox.DoMessagesIncludeType(titles, rankingRewardMessageType))
                Guard.InBackground(ShowRankingRewardsAsync);
        }
    }

    public Task ShowThresholdRewardsAsync() => thresholds.RunAsync();

    public Task ShowRankingRewardsAsync() => rankings.RunAsync();

    /// <summary>Shows one kind of letters. Requests that come meanwhile make one more pass.</summary>
    sealed class Showing(
        Toolbox tools, Func<IReadOnlyList<InboxMessageTitleParam>, Task> showAsync,
        Func<InboxMessageTitleParam, bool> isWaiting)
    {
        bool isShowing, isAskedAgain;

        IReadOnlyList<InboxMessageTitleParam> Waiting => tools.Get<IInboxService>().GetInboxMessageTitles(isWaiting);

        public async Task RunAsync()
        {
            isAskedAgain = true;
            if (isShowing) return;
            isShowing = true;
            using var _ = new DisposeAction(() => isShowing = false);
            while (isAskedAgain && Waiting.Count > 0)
            {
                // Neither over the loading screen, nor over the order that has earned it.
                await tools.Get<PlayerActivity>().UntilFreeAsync();
                isAskedAgain = false;
                await showAsync(Waiting);
            }
        }
    }
}

static class InboxOrder
{
    public static IEnumerable<InboxMessageTitleParam> OldestFirst(
        this IInboxService inbox, IEnumerable<InboxMessageTitleParam> titles) =>
        titles.Order(Comparer<InboxMessageTitleParam>.Create(inbox.SortByCreationTime));
}
