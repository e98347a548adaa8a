/*
 * Handles a guild's inbox messages about thresholds and final rankings. The first shower works in
 * two passes: it reads the threshold messages and groups them by event, then shows one dialog for
 * each event and claims and deletes that event's messages. The second treats each ranking message
 * alone: it reads, claims and shows it, and reports a change of league. Both get the factory for
 * their message type from whoever creates them.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Rewards;

/// <summary>The threshold rewards of one tournament, taken together.</summary>
sealed class ThresholdRewardDialogData
{
    public List<InboxMessageTitleParam> AffectedMessages { get; } = [];
    public List<ItemParam> CombinedRewards { get; } = [];
    public int HighestThresholdRewardIndex { get; set; }
}

/// <summary>A guild passes thresholds while its members are away: one dialog for each tournament shows them.</summary>
sealed class GuildTournamentCombinedThresholdRewardShower<T>(
    DesignData design, IInboxService inbox, TournamentDialogOpener opener,
    Func<InboxMessageTitleParam, InboxMessageBodyParam, T> createReadMessage)
    where T : class, IGuildTournamentThresholdRewardMessage
{
    public async Task ShowCombinedThresholdRewardsAsync(IEnumerable<InboxMessageTitleParam> titles)
    {
        // Keeps the events in the order in which their first message was read, which becomes the
        // order of the dialogs.
        var byEvent = new OrderedDictionary<int, ThresholdRewardDialogData>();
        await inbox.TakeEachAsync(titles, title => AddThresholdDialogRewardDataForMessageAsync(title, byEvent));
        foreach (var data in byEvent.Values)
        {
            await opener.ShowThresholdRewardDialogAsync(data.CombinedRewards, data.HighestThresholdRewardIndex);
            // Runs once the dialog is done. The rewards were shown together, but each message must
            // be claimed by its own id, and before it is deleted.
            await inbox.TakeEachAsync(data.AffectedMessages, async title =>
            {
                await inbox.ClaimMessageAttachmentsWithPelletDropAsync(title.MessageId);
                await inbox.DeleteInboxMessageAsync(title.MessageId);
            });
        }
    }

    async Task AddThresholdDialogRewardDataForMessageAsync(
        InboxMessageTitleParam title, OrderedDictionary<int, ThresholdRewardDialogData> byEvent)
    {
        if (title.AttachmentState != InboxMessageAttachmentStateType.ContainsAttachments)
        {
            // Nothing is left to claim, so the message goes without joining a group. An event with
            // only such messages opens no dialog.
            await inbox.DeleteInboxMessageAsync(title.MessageId);
            return;
        }
        var message =
            await inbox.ReadInboxMessageAsync(title.MessageId, noUpdateOnReadStatus: false, createReadMessage);
        // A message that can't be read joins no group, so it is neither shown, claimed nor
        // deleted.
        if (message is not { Body: var body }) return;
        if (!byEvent.TryGetValue(body.EventId, out var data)) byEvent[body.EventId] = data = new();
        var index = design.GetThresholdRewardIndex(body.BalancingId, body.LeagueLevel, body.Threshold);
        data.AffectedMessages.Add(title);
        data.CombinedRewards.AddRange(message.Attachments);
        // Starts at 0 and only rises: messages with the indexes 1, 3 and 2 leave 3, whatever their
        // order.
        data.HighestThresholdRewardIndex = Math.Max(data.HighestThresholdRewardIndex, index);
    }
}

/// <summary>Collects and celebrates a guild's results. Their letters stay: they have the final ranking.</summary>
sealed class GuildTournamentRankingRewardShower<T>(
    IInboxService inbox, IGuildService guild, TournamentDialogOpener opener,
    Func<InboxMessageTitleParam, InboxMessageBodyParam, T> createReadMessage)
    where T : class, IGuildTournamentRankingRewardMessage
{
    public Task ShowRankingRewardsAsync(IEnumerable<InboxMessageTitleParam> titles) =>
        inbox.TakeEachAsync(titles, ShowRankingRewardForMessageAsync);

    async Task ShowRankingRewardForMessageAsync(InboxMessageTitleParam title)
    {
        var message = await inbox.ReadInboxMessageAsync(title.MessageId, noUpdateOnReadStatus: true, createReadMessage);
        if (message is not { Body: var body }) return;
        await inbox.ClaimMessageAttachmentsAsync(title.MessageId);
        await opener.ShowRankingRewardDialogAsync(message.Attachments, body.LeagueLevel, body.Rank);
        // Someone who is no longer in a guild still gets the prizes, but no news of the league.
        if (guild.IsPlayerInGuild && body.GuildLeagueLevelChange != 0)
            await opener.ShowLeagueChangeDialogAsync(body.GuildLeagueLevel, body.GuildLeagueLevelChange);
    }
}
