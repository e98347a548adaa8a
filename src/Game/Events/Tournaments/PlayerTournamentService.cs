/*
 * Supplies what a tournament service needs for the player's own series: the league, the points
 * raised by happiness and the handling of two types of inbox message. Threshold messages are
 * shown, claimed and then deleted; ranking messages are claimed first, then shown, and kept. A
 * ranking message also carries the player's league, which ReadLeagueAsync extracts and SetLeague
 * hands to the player service.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

sealed class PlayerTournamentService() : TournamentService(
    TournamentKind.Player, InboxMessageType.PlayerEventThresholdMessage, InboxMessageType.PlayerEventCompletedMessage),
    IPlayerTournamentService
{
    public string PlayerTournamentUnlocksAtLevelLocaKey => "tournament.unlocksAt";
    public override string TournamentNotActiveLocaKey => "tournament.player.notActive";
    public override int LeagueLevel => Get<IPlayerService>().PlayerLeague.Current;

    public override long GetBuffedPointReward(long baseValue) =>
        Happiness.TournamentPoints(baseValue, GetSumOfAllHappinessResources());

    public override double GetTournamentPointsFactor(long happiness) => Happiness.GetTournamentPointsFactor(happiness);

    public override Task ShowThresholdRewardsAsync(IReadOnlyList<InboxMessageTitleParam> eligibleMessageTitles) =>
        Inbox.TakeEachAsync(eligibleMessageTitles, ShowThresholdRewardAsync);

    public override Task ShowRankingRewardsAsync(IReadOnlyList<InboxMessageTitleParam> eligibleMessageTitles) =>
        Inbox.TakeEachAsync(eligibleMessageTitles, ShowRankingRewardMessageAsync);

    /// <summary>
    /// If the message can't be read, the pattern fails and the result is null rather than a league
    /// with empty values.
    /// </summary>
    protected override async Task<(LeagueParam League, int EndTime)?> ReadLeagueAsync(long messageId) =>
        await ReadResultAsync(messageId) is { Body: var body }
            ? (new() { BalancingId = body.BalancingId, Level = body.PlayerLeagueLevel }, body.EventEndTime)
            : null;

    protected override void SetLeague(LeagueParam league) => Get<IPlayerService>().SetPlayerLeague(league);

    long GetSumOfAllHappinessResources() =>
        Tournament.HappinessResourcesToConsider.Sum(item => Get<IPlayerInventoryService>().GetAmount(item));

    async Task ShowThresholdRewardAsync(InboxMessageTitleParam title)
    {
        if (title.AttachmentState == InboxMessageAttachmentStateType.ContainsAttachments)
        {
            var message = await Inbox.ReadInboxMessageAsync(
                title.MessageId, noUpdateOnReadStatus: false, PlayerTournamentThresholdRewardMessage.CreateReadMessage);
            // A message that can't be read stays in the inbox, because returning here skips both
            // the claim and the deletion.
            if (message is not { Body: var body }) return;
            var index = Design.GetThresholdRewardIndex(body.BalancingId, body.LeagueLevel, body.Threshold);
            // The claim waits until the dialog is done, and the deletion until after the claim,
            // which still needs the message.
            await DialogOpener.ShowThresholdRewardDialogAsync(message.Attachments, index);
            await Inbox.ClaimMessageAttachmentsWithPelletDropAsync(title.MessageId);
        }
        await Inbox.DeleteInboxMessageAsync(title.MessageId);
    }

    /// <summary>The letter stays: it has the final ranking.</summary>
    async Task ShowRankingRewardMessageAsync(InboxMessageTitleParam title)
    {
        if (await ReadResultAsync(title.MessageId) is not { Body: var body } message) return;
        // Claimed before the dialogs, so the prizes don't depend on the player seeing them
        // through. The dialogs use the message read above.
        await Inbox.ClaimMessageAttachmentsAsync(title.MessageId);
        // This dialog takes LeagueLevel, the one about a league change takes PlayerLeagueLevel as
        // the new league. The two can differ, so they must not be swapped.
        await DialogOpener.ShowRankingRewardDialogAsync(message.Attachments, body.LeagueLevel, body.Rank);
        if (body.PlayerLeagueLevelChange != 0)
            await DialogOpener.ShowLeagueChangeDialogAsync(body.PlayerLeagueLevel, body.PlayerLeagueLevelChange);
    }

    Task<PlayerTournamentCompletedMessage?> ReadResultAsync(long messageId) => Inbox.ReadInboxMessageAsync(
        messageId, noUpdateOnReadStatus: true, PlayerTournamentCompletedMessage.CreateReadMessage);
}
