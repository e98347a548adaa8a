using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.World.Modes;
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
            // A dialog would open behind the loading screen, and cost an angler the fish on the hook.
            var isAtOnce = stage.Tools.Get<IInitializationStateService>().IsGameReady
                && !stage.Tools.Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Casting | TidewoodFlag.Reeling);
            Guard.InBackground(() => tournament.UpdateLeagueLevelFromMessages(titles));
            if (inbox.DoMessagesIncludeType(titles, thresholdRewardMessageType))
                Guard.InBackground(() => thresholds.RunAsync(isAtOnce));
            if (inbox.DoMessagesIncludeType(titles, rankingRewardMessageType))
                Guard.InBackground(() => rankings.RunAsync(isAtOnce));
        }
    }

    public Task ShowThresholdRewardsAsync() => thresholds.RunAsync(isAtOnce: false);

    public Task ShowRankingRewardsAsync() => rankings.RunAsync(isAtOnce: false);

    /// <summary>Shows one kind of letters.</summary>
    sealed class Showing
    {
        readonly Refresher letters;
        bool isAtOnce;

        public Showing(
            Toolbox tools, Func<IReadOnlyList<InboxMessageTitleParam>, Task> showAsync,
            Func<InboxMessageTitleParam, bool> isWaiting) => letters = new(async () =>
        {
            if (Waiting().Count == 0) return;
            if (!isAtOnce) await tools.Get<PlayerActivity>().UntilFreeAsync();
            await showAsync(Waiting());

            IReadOnlyList<InboxMessageTitleParam> Waiting() =>
                tools.Get<IInboxService>().GetInboxMessageTitles(isWaiting);
        });

        /// <param name="isAtOnce">Otherwise it waits until it disturbs nothing.</param>
        public Task RunAsync(bool isAtOnce)
        {
            this.isAtOnce = isAtOnce;
            return letters.RunAsync();
        }
    }
}

static class InboxOrder
{
    /// <summary>
    /// The oldest first. One that fails waits for the next showing, and doesn't keep the others back.
    /// </summary>
    public static async Task TakeEachAsync(
        this IInboxService inbox, IEnumerable<InboxMessageTitleParam> titles,
        Func<InboxMessageTitleParam, Task> takeAsync)
    {
        foreach (var title in titles.Order(Comparer<InboxMessageTitleParam>.Create(inbox.SortByCreationTime)))
            try
            {
                await takeAsync(title);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                failure.LogFailure<TournamentInboxRewardChecker>();
            }
    }
}
