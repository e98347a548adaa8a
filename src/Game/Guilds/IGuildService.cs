using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>
/// The player's guild and the ways in and out of it. Members, inbox and projects have services of their own. Flows that
/// answer whether they were done ask their questions and show their refusals themselves; the other tasks fail with the
/// refusal, which is the caller's to explain.
/// </summary>
public interface IGuildService
{
    // The player's guild

    GuildParam? CurrentGuild { get; }

    bool IsPlayerInGuild { get; }

    /// <summary>A game state tells only id, name, level, member count and emblem; a refresh brings the rest.</summary>
    bool IsCurrentGuildPartial { get; }

    int MaxGuildLevel { get; }

    /// <summary>As it was last told; before that, 1 in a guild and 0 outside one.</summary>
    int CurrentGuildLeague { get; }

    /// <summary>How many league levels share one trophy.</summary>
    int GuildSubLeagueAmount { get; }

    /// <summary>The league of the guild whose island is shown, also on a visit; null where there is no guild.</summary>
    int? LeagueStatueLevel { get; }

    Id<WorldSlotType> LeagueStatueWorldSlotId { get; }

    /// <summary>Each call makes a new dialog, as with the two below.</summary>
    Func<View<bool>> GuildProjectDialogViewAsset { get; }

    Func<View<bool>> GuildLogDialogViewAsset { get; }

    Func<LeaguesDialog> GuildLeaguesDialogViewAsset { get; }

    /// <summary>The key of the statue's view for <see cref="LeagueStatueLevel"/>.</summary>
    string GetLeagueStatueReference();

    void SetCurrentGuild(GuildParam? currentGuild);

    void SetGuildLeague(LeagueParam guildLeagueData);

    void UpdateGuildMemberCount(int newMemberCount);

    /// <summary>0 unless the limit is reached, as of the last refresh.</summary>
    int GetTimeInSecondsUntilNextReset(GuildActionCounterType counterType);

    // Finding, founding, joining and leaving

    /// <summary>Empty while guilds are locked. The level doesn't narrow the search.</summary>
    Task<IReadOnlyList<GuildSearchParam>> SearchForGuildAsync(
        string namePattern, string languagePattern, int minJoinLevel);

    Task<IReadOnlyList<GuildSearchParam>> GetRecommendedGuildsAsync(string languagePattern, int limit, int offset);

    Task CreateGuildAsync(string guildName, GuildSettings settings);

    /// <summary>Replaces all settings. A partial record is never saved back: it is refreshed instead.</summary>
    Task UpdateGuildAsync(GuildSettings settings);

    /// <summary>Refreshes record, members, items and counters. A refusal is only logged.</summary>
    Task GetGuildInfoAsync();

    Task<bool> JoinGuildAsync(long guildId, int requiredLevel, int memberCount, int memberLimit);

    Task<bool> LeaveGuildAsync();

    Task OpenGuildDialogAsync(GuildDialogTabType tabType);

    /// <param name="guildId">-1 for the player's own.</param>
    Task OpenGuildProfileAsync(long guildId);

    // Members

    /// <summary>Names the text for what waits until probation is over. It takes the time that is left.</summary>
    string UnlockAfterProbationLocaKey => "guild.unlockAfterProbation";

    void UpdateGuildMember(GuildMemberUpdateParam update);

    bool TryGetGuildKickActionByRole(GuildRoleType roleType, out GuildAction guildAction);

    bool TryGetGuildPromoteActionByRole(GuildRoleType roleType, out GuildAction guildAction);

    bool TryGetGuildDemoteActionByRole(GuildRoleType roleType, out GuildAction guildAction);

    Task<bool> KickMemberAsync(long playerId);

    Task<bool> AssignRoleToPlayerAsync(GuildRoleType newRole, long playerId);

    // Invitations and applications

    Task<bool> InvitePlayerAsync(long inviteePlayerId, int inviteePlayerLevel, string inviteePlayerName);

    Task<bool> AnswerApplicationInvitationAsync(long playerId, string playerName, int playerLevel, GuildAnswer answer);

    Task<bool> ApplyToGuildAsync(long guildId, string guildName, int requiredPlayerLevel);

    /// <summary>Asks the player, joins, and deletes all letters in which the guild invites them.</summary>
    Task<bool> AcceptInvitationAsync(long guildId, string guildName, long invitationMessageId);

    /// <summary>Asks the player, declines, and deletes all letters in which the guild invites them.</summary>
    Task<bool> DeclineInvitationAsync(long guildId, string guildName);

    // Projects

    /// <summary>Or queues it, while another one runs.</summary>
    Task<bool> StartGuildProject(int projectBalancingId, int difficultyLevel);

    Task<bool> CancelGuildProject(int projectBalancingId);

    /// <summary>Refreshes the projects. A failure is only logged.</summary>
    Task RequestGuildProjectInfo();
}
