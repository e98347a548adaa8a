/*
 * Carries out leaving, updating and refreshing the player's guild, and opens the guild dialogs.
 * OwnGuild holds the shared state: the record, the counters, the heir and the next probation,
 * which RefreshAsync fills from the server. Leaving and opening the guild dialog refresh first, so
 * they work on recent data. Because the player can lose or change the guild during a wait, a guild
 * record in an answer is stored after Own.Is has compared it with the current guild.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>What a member does with the guild. It may be lost during any wait, so that is checked anew.</summary>
sealed class GuildFlows : GameService
{
    const long OwnGuildId = -1;

    OwnGuild Own => Get<OwnGuild>();

    IGuildManagement Management => Get<IGuildManagement>();

    IFeatureUnlockService Features => Get<IFeatureUnlockService>();

    public async Task<bool> LeaveAsync()
    {
        if (Features.StopsGuildAction("Could not leave guild!")) return false;
        if (Own.Record is not { } guild)
        {
            Log.Warning<GuildService>("Can't leave guild, because player is not a member of one!");
            return false;
        }
        // Finding the heir refreshes first, and NextProbation is read after that, so both are
        // equally recent.
        var question = MembershipDialogs.Leave(guild, await FindHeirAsync(), Own.NextProbation);
        if (!await Get<IUiStackingService>().AskAsync(question)) return false;
        if (!Own.Is(guild.GuildId)) return false;
        await Management.LeaveGuildAsync(guild.GuildId);
        // Reached once the server has agreed. A refusal throws before this, and the guild stays.
        Own.Lose();
        return true;
    }

    /// <summary>Who will lead the guild if the player leaves; null if that changes nothing.</summary>
    public async Task<GuildMemberParam?> FindHeirAsync()
    {
        await RefreshAsync();
        var members = Get<IGuildMemberManagement>();
        return members.TryGetMemberInfoById(Get<IPlayerService>().PlayerId.Current, out var self)
            && self.Role == GuildRoleType.Leader && members.TryGetMemberInfoById(Own.HeirId, out var heir)
                ? heir
                : null;
    }

    public async Task UpdateAsync(GuildSettings settings)
    {
        if (Features.StopsGuildAction("Could not update guild!")) return;
        if (Own.Record is not { } guild)
        {
            Log.Warning<GuildService>("Can't update guild, because player is not a member of one!");
            return;
        }
        if (Own.IsPartial)
        {
            // Settings that were copied from it would wipe the guild's own.
            await RefreshAsync();
            // The refusal tells the caller that nothing was saved.
            throw new NetworkException(CommandCode.UpdateGuild, StatusCode.GuildUpdateByOtherPlayer);
        }
        var answer = await Management.UpdateGuildAsync(guild.GuildId, settings);
        // The variable guild keeps the record from before the request. The country check below
        // needs it, since Own.Record may be replaced by then.
        if (!Own.Is(guild.GuildId)) return;
        // A record that already equals the answer is kept and announced, without being set again.
        if (answer.Guild.Equals(Own.Record)) Own.Announce();
        else Own.Set(answer.Guild);
        // The answer lacks the counter of country changes.
        if (answer.Guild.CountryCode != guild.CountryCode) Guard.InBackground(RefreshAsync);
    }

    public async Task RefreshAsync()
    {
        if (Own.Record is not { } asked || Features.StopsGuildAction("Could not get guild info!")) return;
        try
        {
            var answer = await Management.GetGuildInfoAsync();
            // Suppose the player was in guild 5 when asking and moved to 8 during the wait: an
            // answer about 5 matches neither test below and is dropped, one about 8 is taken.
            if (answer.Guild is null) Own.Set(null);
            else if (Own.Is(asked.GuildId) || Own.Is(answer.Guild.GuildId))
            {
                Own.Set(answer.Guild, answer.GuildMember);
                Own.SetCounters(answer.ActionCounter); // After the record: a change of guild clears them.
                Own.HeirId = answer.HeirId;
                Own.NextProbation = answer.NextProbation;
            }
        }
        catch (NetworkException refusal)
        {
            // Other refusals are logged and leave the old record in place, so callers can't tell
            // from the call whether the refresh worked.
            if (refusal.StatusCode == StatusCode.NotMemberOfGuild) Own.Set(null);
            else Log.Exception<GuildService>(refusal);
        }
    }

    public async Task OpenDialogAsync(GuildDialogTabType tab)
    {
        if (!Features.IsFeatureUnlocked(FeatureUnlockType.Guild)) return;
        await Task.WhenAll(RefreshAsync(), Get<IGuildHelpService>().RequestOrderHelpInfoAsync());
        if (Own.IsPartial) await RefreshAsync(); // A new login has replaced the record meanwhile.
        await Get<IGuildDialogs>().ShowGuildDialogAsync(tab);
    }

    public Task OpenProfileAsync(long guildId)
    {
        if (Own.Record is not null && (guildId == OwnGuildId || Own.Is(guildId)))
            return OpenDialogAsync(GuildDialogTabType.Info);
        // Has to come before the next check, which would take 0 for another guild's id and open
        // its profile.
        if (Own.Record is null && guildId == 0) return OpenDialogAsync(GuildDialogTabType.Automatic);
        if (guildId != OwnGuildId) return Get<IGuildDialogs>().ShowProfileAsync(guildId);
        Log.Error<GuildService>(
            "Could not open guild profile dialog, because player is not in guild! Please specify guild id");
        return Task.CompletedTask;
    }
}
