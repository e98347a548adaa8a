/*
 * Builds the messages of a season's end and hands them to the inbox. It keeps no record of what
 * was sent, so the caller has to prevent repeats. SeasonFeature does so with IsWarnedOfEnd for the
 * warning, and by clearing the ended part before the other two.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Inbox;

namespace Kestrel.Tidewood.Server.SeasonPass;

/// <summary>What the inbox tells and brings at the end of a season.</summary>
sealed class SeasonLetters(InboxFeature inbox)
{
    /// <summary>
    /// EventId is the number of this run, while BalancingId names the event in the content.
    /// </summary>
    public void WarnOfEnd(Player player, EventRun run) =>
        inbox.Send(player.Id, new(InboxMessageType.SeasonFestivalEndIsNearMessage)
        {
            Title = new InboxMessageSeasonFestivalEndIsNearTitleParam
            {
                EventId = run.Id, BalancingId = run.Event.Value,
            },
            Body = new InboxMessageSeasonFestivalEndIsNearBodyParam
            {
                EventId = run.Id, BalancingId = run.Event.Value, EventEndTime = run.End,
            },
        });

    /// <summary>
    /// The ids come from the player's part rather than from an EventRun, because the calendar may
    /// no longer know the run. With nothing to attach, no message goes out.
    /// </summary>
    public void SendUnclaimed(Player player, SeasonPart part, int endTime, IReadOnlyList<ItemTransaction> rewards)
    {
        if (rewards.Count == 0) return;
        inbox.Send(player.Id, new(InboxMessageType.SeasonFestivalEndMessage)
        {
            Title = new InboxMessageSeasonFestivalEndTitleParam
            {
                EventId = part.RunId, BalancingId = part.Event.Value,
            },
            Body = new InboxMessageSeasonFestivalEndBodyParam
            {
                EventId = part.RunId, BalancingId = part.Event.Value, EventEndTime = endTime,
            },
            Attachments = rewards,
        });
    }

    /// <summary>The highest level that was reached counts, whether its chest was taken or not.</summary>
    public void SendVault(Player player, SeasonFestivalType season, SeasonStanding standing)
    {
        // Relies on thresholds in ascending order, so that the last match is the highest. If two
        // of three vault levels are reached, VaultLevel is 2 and the attachments are the second
        // level's rewards alone, not the sum of both. The list pattern fails on an empty list, so
        // without a vault level there is no message.
        var levels = season.Threshold.Where(threshold => threshold.IsVaultLevel && standing.HasReached(threshold));
        if (levels.ToList() is not [.., var highest] reached) return;
        inbox.Send(player.Id, new(InboxMessageType.SeasonPassVaultMessage)
        {
            Title = new InboxMessageSeasonPassVaultTitleParam(),
            Body = new InboxMessageSeasonPassVaultBodyParam
            {
                BalancingId = season.Id.Value, VaultLevel = reached.Count,
            },
            Attachments = highest.VaultRewards,
        });
    }
}
