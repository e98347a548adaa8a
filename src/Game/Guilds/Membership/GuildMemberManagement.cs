/*
 * Holds the member list of the player's guild, answers questions about roles and probation from
 * it, and sends role changes. The player's own commands pass through SendRoleAsync and touch the
 * list only once the server has answered; news from the server comes in through SetCurrentMembers
 * and UpdateGuildMember. Changes to members are told by events that carry a player id, or
 * GlobalUpdateId for the list as a whole. A single timer follows the player's own probation, so
 * code that may move its end notes the old end first and then calls UpdateProbationTimer.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

sealed class GuildMemberManagement : GameService, IGuildMemberManagement
{
    /// <summary>
    /// Holds the very objects that were passed in, and later changes to role or probation are
    /// written into them. GetCurrentGuildMembers returns this list itself, so a caller that loops
    /// over it while members are removed would fail; copy it first.
    /// </summary>
    readonly List<GuildMemberParam> members = [];

    /// <summary>
    /// Created on first use with an end of 0; UpdateProbationTimer sets the real end before
    /// scheduling it.
    /// </summary>
    DefaultTimer ProbationTimer => field ??= new(OnPlayerProbationTimerFinished, 0, "PlayerProbationTimer");

    GuildMemberParam? Self => Find(Get<IPlayerService>().PlayerId.Current);

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    public IReadOnlyList<GuildMemberParam> GetCurrentGuildMembers() => members;

    public bool TryGetMemberInfoById(long playerId, [NotNullWhen(true)] out GuildMemberParam? member) =>
        (member = Find(playerId)) is not null;

    public void SetCurrentMembers(IReadOnlyList<GuildMemberParam> incoming)
    {
        // Must be read before the merge, which may replace or remove the player's own entry. 0
        // stands for no entry.
        var oldEnd = Self?.ProbationTime ?? 0;
        List<long> changed = [];
        // With 1, 2, 3 known and 2 (changed), 3, 4 incoming, 2 is replaced in its place, 3 is
        // skipped as equal, 4 is appended and 1 is removed below. The events then name 2, 4 and 1,
        // followed by the global one. An empty list removes everybody.
        foreach (var member in incoming)
        {
            var place = members.FindIndex(known => known.PlayerId == member.PlayerId);
            if (place < 0) members.Add(member);
            else if (members[place].Equals(member)) continue;
            else members[place] = member;
            changed.Add(member.PlayerId);
        }
        var gone = members.Select(known => known.PlayerId).Except(incoming.Select(member => member.PlayerId)).ToList();
        members.RemoveAll(known => gone.Contains(known.PlayerId));
        changed.AddRange(Enumerable.Reverse(gone));

        // Timer and events come after the merge, so that listeners who read the list find it
        // complete.
        UpdateProbationTimer(oldEnd);
        foreach (var id in changed) Announce(id);
        if (changed.Count > 0) Announce(GuildMemberUpdatedEvent.GlobalUpdateId);
    }

    public void UpdateGuildMember(GuildMemberUpdateParam update)
    {
        // Strangers are ignored: this update never adds a member, which is left to
        // SetCurrentMembers.
        if (Find(update.PlayerId) is null) return;
        // Roles ranked below Member mean that the player is out, so the comparison relies on the
        // enum's order.
        if (update.Role < GuildRoleType.Member) Remove(update.PlayerId);
        else SetRole(update.PlayerId, update.Role);
    }

    public async Task<bool> KickMemberAsync(long guildId, long playerId)
    {
        if (!await SendRoleAsync(guildId, playerId, GuildRoleType.Outsider)) return false;
        Remove(playerId);
        Announce(GuildMemberUpdatedEvent.GlobalUpdateId);
        Guard.InBackground(Get<IGuildHelpService>().RequestOrderHelpInfoAsync); // Theirs are gone.
        return true;
    }

    public async Task<bool> AssignRoleToMemberAsync(GuildRoleType newRole, long playerId)
    {
        // The 0 is never sent, since SendRoleAsync stops when there is no guild.
        if (!await SendRoleAsync(Get<OwnGuild>().Record?.GuildId ?? 0, playerId, newRole)) return false;
        SetRole(playerId, newRole);
        return true;
    }

    public bool CanPlayerPerformAction(GuildAction action)
    {
        if (Self is not { } self) return false;
        // Which roles may do what comes from the design data. An action missing there is logged
        // and denied. The cast needs both role enums to share their numbers.
        if (Design.Guild.Action.FirstOrDefault(right => right.Type == action) is { } known)
            return known.Roles.Contains((GuildRoleEnum)self.Role);
        Log.Error<GuildMemberManagement>($"Did not find guild action type for {action}");
        return false;
    }

    public bool CanPlayerPromoteOrDemoteMember(long playerId)
    {
        // An unknown player counts as Outsider. Either right is enough, and a role without such an
        // action gives null and so no right.
        var role = (GuildRoleEnum)(Find(playerId)?.Role ?? GuildRoleType.Outsider);
        return (role.PromoteAction() is { } promote && CanPlayerPerformAction(promote))
            || (role.DemoteAction() is { } demote && CanPlayerPerformAction(demote));
    }

    public bool IsMemberInProbation(long playerId) => GetRemainingProbationTimeInSeconds(playerId) > 0;

    public int GetRemainingProbationTimeInSeconds(long playerId)
    {
        // An end of 1000 gives 60 at 940, and 0 at 1000 or later, never a negative number.
        if (Find(playerId) is { } member) return Math.Max(0, member.ProbationTime - Now);
        Log.Error<GuildMemberManagement>($"Could not find a member with id {playerId}!");
        return 0;
    }

    public void SetPlayerProbationTimeEnd(int timestamp)
    {
        if (Self is not { } self) return;
        var oldEnd = self.ProbationTime;
        self.ProbationTime = timestamp;
        UpdateProbationTimer(oldEnd);
    }

    GuildMemberParam? Find(long playerId)
    {
        foreach (var member in members)
            if (member.PlayerId == playerId) return member;
        return null;
    }

    /// <summary>
    /// True once the server has answered. A refusal throws, so the callers skip their local change.
    /// A kick is the same request with the role Outsider.
    /// </summary>
    async Task<bool> SendRoleAsync(long guildId, long playerId, GuildRoleType role)
    {
        if (Get<IFeatureUnlockService>().StopsGuildAction("Could not kick member!")) return false;
        if (Get<OwnGuild>().Record is null)
        {
            Log.Warning<GuildService>("Could not kick member! Player is not member of a guild!");
            return false;
        }
        await Get<INetworkService>().SendNetworkMessageAsync(
            new AssignPlayerToGuildRoleRequest { GuildId = guildId, PlayerIdToAssign = playerId, Role = role },
            isShared: true);
        return true;
    }

    void SetRole(long playerId, GuildRoleType role)
    {
        if (Find(playerId) is not { } member) return;
        if (role == GuildRoleType.Outsider) members.Remove(member);
        else member.Role = role;
        Announce(playerId);
    }

    /// <summary>A member who is gone already isn't counted off a second time.</summary>
    void Remove(long playerId)
    {
        var removed = members.RemoveAll(member => member.PlayerId == playerId);
        if (Get<OwnGuild>().Record is { } guild) Get<OwnGuild>().SetMemberCount(guild.MemberCount - removed);
        Announce(playerId);
    }

    void Announce(long playerId) => Events.SendEvent(new GuildMemberUpdatedEvent(playerId));

    /// <summary>
    /// Tells listeners only when the status flips. At time 100, a move from 0 to 160 schedules the
    /// timer and sends the event; from 160 to 200 only reschedules; from 200 to 0 cancels and sends
    /// it again. An end equal to now counts as over.
    /// </summary>
    void UpdateProbationTimer(int oldEnd)
    {
        var newEnd = Self?.ProbationTime ?? 0;
        if (newEnd == oldEnd) return;
        var now = Now;
        ProbationTimer.EndTimestamp = newEnd;
        if (now < newEnd) Get<ITimerService>().UpdateScheduledTimer(ProbationTimer);
        else Get<ITimerService>().CancelTimer(ProbationTimer);
        if ((now < newEnd) != (now < oldEnd)) Events.SendEvent(new PlayerProbationStatusUpdatedEvent());
    }

    /// <summary>
    /// The end passing changes no data, so UpdateProbationTimer wouldn't notice it; this sends the
    /// event instead, unless the player has left.
    /// </summary>
    void OnPlayerProbationTimerFinished()
    {
        if (Self is not null) Events.SendEvent(new PlayerProbationStatusUpdatedEvent());
    }
}
