/*
 * Runs the flows by which the player founds a guild, joins one, applies to one or accepts an
 * invitation. Joining and accepting share EnterAsync, which checks, asks, sends the request and
 * announces the result, while its two callers turn certain refusals from the server into dialogs.
 * A refusal whose status isn't caught here reaches the caller as a NetworkException. Whether the
 * player is now in a guild is read from OwnGuild, not remembered here.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>The ways into a guild. <see cref="GuildNews"/> has applied each answer before its flow goes on.</summary>
sealed class GuildJoining : GameService
{
    OwnGuild Own => Get<OwnGuild>();

    IGuildInboxManagement Inbox => Get<IGuildInboxManagement>();

    IGuildErrorDialogHelper Errors => Get<IGuildErrorDialogHelper>();

    public async Task CreateAsync(string name, GuildSettings settings)
    {
        // A locked feature ends the flow quietly: the caller sees a completed task, not a failure.
        if (Get<IFeatureUnlockService>().StopsGuildAction("Could not create guild!")) return;
        await Get<IGuildManagement>().CreateGuildAsync(name, settings);
        Own.Announce();
        int[] leagues = [TournamentType.Guild.Value, TournamentType.CruiseShip.Value];
        // The creation answer is applied without any league, unlike the join answer, so both
        // leagues are set to level 1 here.
        Get<GuildNews>().SetLeagues(leagues.Select(league => new LeagueParam { BalancingId = league, Level = 1 }));
        Events.SendEvent(new GuildJoinedEvent(DidCreateGuild: true));
    }

    public async Task<bool> JoinAsync(long guildId, int requiredLevel, bool isFull)
    {
        try
        {
            if (!await EnterAsync(guildId, requiredLevel, isFull)) return false;
            // The name comes from the guild just entered, since the caller passes only an id.
            // Deleting runs in the background, so neither its duration nor its failure changes the
            // result.
            if (Own.Record is { } joined) Guard.InBackground(() => Inbox.DeleteInvitationsAsync(joined.Name));
            return true;
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.GuildMemberLimitReached)
        {
            await Errors.ShowGuildFullInfoDialogAsync();
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.PlayerLevelTooLow)
        {
            await Errors.ShowGuildMinLevelNotMetInfoDialogAsync();
        }
        return false;
    }

    /// <summary>
    /// A level that is too low shows its dialog and ends here; the &amp;&amp; then keeps the
    /// application from being sent.
    /// </summary>
    public async Task<bool> ApplyAsync(long guildId, string guildName, int requiredLevel) =>
        await CheckLevelAsync(requiredLevel) && await Inbox.ApplyToGuildAsync(guildId, guildName);

    public async Task<bool> AcceptInvitationAsync(long guildId, string guildName, long messageId)
    {
        var (isAccepted, invitation) = await Inbox.AcceptInvitationAsync(guildId, guildName, messageId);
        if (!isAccepted) return false;
        try
        {
            // The letter tells neither the level nor the room that is left: the server decides.
            await EnterAsync(guildId, requiredLevel: 0, isFull: false);
            // EnterAsync may have stopped early, for instance because the player chose to keep the
            // old guild. The membership is therefore tested, and the letters stay if the player
            // isn't in.
            if (Own.Is(guildId)) await Inbox.DeleteInvitationsAsync(guildName); // It may have sent several.
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.GuildMemberLimitReached)
        {
            var wantsToTell = await Get<IGuildInvitationDialogHelper>().ConfirmNotifyFullGuildAfterInvitationAsync();
            // A null invitation also passes this test, so the guild is then told; just the
            // GuildJoinChat state prevents it.
            if (wantsToTell && invitation?.GuildInvitationState != GuildInvitationState.GuildJoinChat)
                await Inbox.NotifyGuildFullWhenAcceptingInvitationAsync(guildId);
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.PlayerLevelTooLow)
        {
            await Errors.ShowGuildMinLevelNotMetInfoDialogAsync();
        }
        catch (NetworkException refusal) when (refusal.StatusCode == StatusCode.GuildIsClosed)
        {
            await Inbox.TellInvitationIsGoneAsync(messageId); // It was taken back during the question.
        }
        // The caught refusals end here too, so the answer rests on the actual membership and not
        // on the path taken.
        return Own.Is(guildId);
    }

    /// <summary>
    /// False means that no join request was sent; a refusal by the server is thrown to the caller.
    /// A requiredLevel of 0 and isFull false leave those two checks to the server.
    /// </summary>
    async Task<bool> EnterAsync(long guildId, int requiredLevel, bool isFull)
    {
        var stack = Get<IUiStackingService>();
        if (Get<IFeatureUnlockService>().StopsGuildAction("Could not join guild!")) return false;
        // Only a player who already has a guild is asked. The heir is looked up first because the
        // dialog names them.
        if (Own.Record is { } old && !await stack.AskAsync(MembershipDialogs.LeaveWhenJoining(
            old, await Get<GuildFlows>().FindHeirAsync(), Own.NextProbation))) return false;
        if (!await CheckLevelAsync(requiredLevel)) return false;
        if (isFull)
        {
            await Errors.ShowGuildFullInfoDialogAsync();
            return false;
        }

        var answer = await Get<IGuildManagement>().JoinGuildAsync(guildId);
        try
        {
            // Read after the join, because the time is looked up in the member list, which must
            // already be that of the new guild.
            var remaining = Get<IGuildMemberManagement>()
                .GetRemainingProbationTimeInSeconds(Get<IPlayerService>().PlayerId.Current);
            await stack.AskAsync(new WelcomeToGuildDialog(answer.Guild, remaining));
        }
        finally
        {
            // The join is done by now, so it is announced even if the welcome dialog throws.
            // Without the finally, listeners would miss a membership that exists.
            Own.Announce();
            Events.SendEvent(new GuildJoinedEvent(DidCreateGuild: false));
        }
        return true;
    }

    /// <summary>Tells the player if the level is too low.</summary>
    async Task<bool> CheckLevelAsync(int requiredLevel)
    {
        if (Get<IPlayerService>().PlayerLevel.Current >= requiredLevel) return true;
        await Errors.ShowGuildMinLevelNotMetInfoDialogAsync();
        return false;
    }
}
