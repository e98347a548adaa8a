using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>
/// The one way into the guild feature. Flows that answer whether they were done ask their questions and show their
/// refusals themselves; the other tasks fail with the refusal, which is the caller's to explain.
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

    /// <summary>As of the last refresh.</summary>
    bool IsGuildActionLimitReached(GuildActionCounterType counterType);

    // Finding, founding, joining and leaving

    /// <summary>Empty while guilds are locked. The level doesn't narrow the search.</summary>
    Task<IReadOnlyList<GuildSearchParam>> SearchForGuildAsync(
        string namePattern, string languagePattern, int minJoinLevel);

    Task<IReadOnlyList<GuildSearchParam>> GetRecommendedGuildsAsync(string languagePattern, int limit, int offset);

    Task<GuildPublicInfoResponse> GetPublicGuildInfoAsync(long guildId);

    /// <summary>Fails with the refusal that founding this guild would meet.</summary>
    Task CheckGuildInfoAsync(string guildName, GuildSettings settings);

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

    IReadOnlyList<GuildMemberParam> GetCurrentGuildMembers();

    void SetCurrentGuildMembers(IReadOnlyList<GuildMemberParam> members);

    void UpdateGuildMember(GuildMemberUpdateParam update);

    bool TryGetMemberInfoById(long memberPlayerId, [NotNullWhen(true)] out GuildMemberParam? member);

    /// <summary>Newcomers neither ask for help nor give it, and don't donate. Only ask about members.</summary>
    bool IsMemberInProbation(long memberPlayerId);

    int GetRemainingProbationTimeInSeconds(long memberPlayerId);

    void SetPlayerProbationTimeEnd(int timestamp);

    bool CanPlayerPerformAction(GuildAction actionToPerform);

    bool CanPlayerPromoteOrDemoteMember(long memberPlayerId);

    bool TryGetGuildKickActionByRole(GuildRoleType roleType, out GuildAction guildAction);

    bool TryGetGuildPromoteActionByRole(GuildRoleType roleType, out GuildAction guildAction);

    bool TryGetGuildDemoteActionByRole(GuildRoleType roleType, out GuildAction guildAction);

    Task<bool> KickMemberAsync(long playerId);

    Task<bool> AssignRoleToPlayerAsync(GuildRoleType newRole, long playerId);

    // Invitations and applications

    bool TryGetLastKnownGuildInboxContent([NotNullWhen(true)] out IReadOnlyList<GuildInvitationParam>? content);

    void SetUpdatedGuildInboxContent(IReadOnlyList<GuildInvitationParam> content);

    Task<IReadOnlyList<GuildInvitationParam>> GetUpdatedGuildInboxContentAsync();

    /// <summary>How many entries are new to the guild.</summary>
    int GetMarkedInboxContentCount();

    /// <summary>Whether the player has lately applied to a guild, which can't be repeated for a while.</summary>
    bool HasApplied(long guildId);

    /// <summary>Whether the guild has invited somebody who hasn't answered yet.</summary>
    bool IsInvited(long playerId);

    Task MarkInboxContentAsSeen(long playerId);

    Task<bool> InvitePlayerAsync(long inviteePlayerId, int inviteePlayerLevel, string inviteePlayerName);

    Task<bool> AnswerApplicationInvitationAsync(long playerId, string playerName, int playerLevel, GuildAnswer answer);

    Task<bool> ApplyToGuildAsync(long guildId, string guildName, int requiredPlayerLevel);

    /// <summary>Asks the player, joins, and deletes the invitation's message.</summary>
    Task<bool> AcceptInvitationAsync(long guildId, string guildName, long invitationMessageId);

    /// <summary>Asks the player, declines, and deletes the invitation's message.</summary>
    Task<bool> DeclineInvitationAsync(long guildId, string guildName, long invitationMessageId);

    // Projects

    void SetGuildProjects(IEnumerable<GuildProjectParam> projects);

    /// <summary>Or queues it, while another one runs.</summary>
    Task<bool> StartGuildProject(int projectBalancingId, int difficultyLevel);

    Task<bool> CancelGuildProject(int projectBalancingId);

    /// <summary>Refreshes the projects. A failure is only logged.</summary>
    Task RequestGuildProjectInfo();

    bool TryGetRunningProject([NotNullWhen(true)] out GuildProjectParam? project);

    bool TryGetProjectById(int projectBalancingId, [NotNullWhen(true)] out GuildProjectParam? project);

    /// <summary>One runs and one waits.</summary>
    bool AreMaxAmountOfProjectsRunning();

    int GetRequiredCompletionsUntilDifficultyUnlock(int projectBalancingId, int difficultyLevel);
}
