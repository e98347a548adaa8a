using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Guilds.Buildings;
using Kestrel.Tidewood.Game.Guilds.Logbook;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Projects;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>Hands each question and each flow to the part of the feature that knows it.</summary>
sealed class GuildService : GameService, IGuildService, IGuildFacts
{
    public GuildParam? CurrentGuild => Own.Record;

    public bool IsPlayerInGuild => Own.Record is not null;

    public bool IsCurrentGuildPartial => Own.IsPartial;

    public int MaxGuildLevel => Design.GuildLevels.Select(level => level.Level).DefaultIfEmpty(1).Max();

    public int CurrentGuildLeague => Own.League?.Level ?? (IsPlayerInGuild ? 1 : 0);
    public int GuildSubLeagueAmount => Design.Tournaments[TournamentType.Guild].SubLeagueAmount;

    public int? LeagueStatueLevel =>
        Get<IVisitOtherPlayerService>() is { IsVisitingAnotherPlayer: true } visit ? visit.OtherPlayerLeague?.Level
        : IsPlayerInGuild ? CurrentGuildLeague
        : null;

    public Id<WorldSlotType> LeagueStatueWorldSlotId => WorldSlotType.LeagueStatue;

    public Func<View<bool>> GuildProjectDialogViewAsset => () => new GuildProjectContentController();

    public Func<View<bool>> GuildLogDialogViewAsset => () => new GuildLogDialog();

    public Func<LeaguesDialog> GuildLeaguesDialogViewAsset => () => new(TournamentKind.Guild);

    long? IGuildFacts.GuildId => CurrentGuild?.GuildId;

    int? IGuildFacts.GuildLevel => CurrentGuild?.Level;

    GuildRoleEnum IGuildFacts.GuildRole =>
        Members.TryGetMemberInfoById(Get<IPlayerService>().PlayerId.Current, out var own)
            ? (GuildRoleEnum)own.Role
            : default;

    OwnGuild Own => Get<OwnGuild>();

    GuildFlows Flows => Get<GuildFlows>();

    GuildJoining Joining => Get<GuildJoining>();

    IGuildManagement Management => Get<IGuildManagement>();

    IGuildMemberManagement Members => Get<IGuildMemberManagement>();

    IGuildInboxManagement Inbox => Get<IGuildInboxManagement>();

    IGuildProjectManagement Projects => Get<IGuildProjectManagement>();

    public string GetLeagueStatueReference() =>
        LeagueStatueViewTemplatesContainer.Statues.GetLeagueStatueReference(LeagueStatueLevel, GuildSubLeagueAmount);

    public void SetCurrentGuild(GuildParam? currentGuild) => Own.Set(currentGuild);

    public void SetGuildLeague(LeagueParam guildLeagueData) => Own.SetLeague(guildLeagueData);

    public void UpdateGuildMemberCount(int newMemberCount) => Own.SetMemberCount(newMemberCount);

    public int GetTimeInSecondsUntilNextReset(GuildActionCounterType counterType) => Own.GetWait(counterType);

    public async Task<IReadOnlyList<GuildSearchParam>> SearchForGuildAsync(
        string namePattern, string languagePattern, int minJoinLevel) =>
        (await Get<IGuildSearch>().SearchForGuildAsync(namePattern, languagePattern, minJoinLevel))?.Guild ?? [];

    public async Task<IReadOnlyList<GuildSearchParam>> GetRecommendedGuildsAsync(
        string languagePattern, int limit, int offset) =>
        (await Get<IGuildSearch>().RequestRecommendedGuildAsync(languagePattern, limit, offset))?.Guild ?? [];

    public Task CreateGuildAsync(string guildName, GuildSettings settings) => Joining.CreateAsync(guildName, settings);

    public Task UpdateGuildAsync(GuildSettings settings) => Flows.UpdateAsync(settings);

    public Task GetGuildInfoAsync() => Flows.RefreshAsync();

    public Task<bool> JoinGuildAsync(long guildId, int requiredLevel, int memberCount, int memberLimit) =>
        ShowingRefusalAsync(Joining.JoinAsync(guildId, requiredLevel, isFull: memberCount >= memberLimit));

    public Task<bool> LeaveGuildAsync() => ShowingRefusalAsync(Flows.LeaveAsync());

    public Task OpenGuildDialogAsync(GuildDialogTabType tabType) => Flows.OpenDialogAsync(tabType);

    public Task OpenGuildProfileAsync(long guildId) => Flows.OpenProfileAsync(guildId);

    public void UpdateGuildMember(GuildMemberUpdateParam update)
    {
        var isExpelled =
            update.PlayerId == Get<IPlayerService>().PlayerId.Current && update.Role == GuildRoleType.Outsider;
        if (isExpelled) Expel();
        else Members.UpdateGuildMember(update);
    }

    public bool TryGetGuildKickActionByRole(GuildRoleType roleType, out GuildAction guildAction) =>
        Exists(((GuildRoleEnum)roleType).KickAction(), out guildAction);

    public bool TryGetGuildPromoteActionByRole(GuildRoleType roleType, out GuildAction guildAction) =>
        Exists(((GuildRoleEnum)roleType).PromoteAction(), out guildAction);

    public bool TryGetGuildDemoteActionByRole(GuildRoleType roleType, out GuildAction guildAction) =>
        Exists(((GuildRoleEnum)roleType).DemoteAction(), out guildAction);

    public Task<bool> KickMemberAsync(long playerId) =>
        ShowingRefusalAsync(Members.KickMemberAsync(CurrentGuild?.GuildId ?? 0, playerId));

    public Task<bool> AssignRoleToPlayerAsync(GuildRoleType newRole, long playerId) =>
        ShowingRefusalAsync(Members.AssignRoleToMemberAsync(newRole, playerId));

    public Task<bool> InvitePlayerAsync(long inviteePlayerId, int inviteePlayerLevel, string inviteePlayerName) =>
        ShowingRefusalAsync(Inbox.InvitePlayerAsync(inviteePlayerId, inviteePlayerLevel, inviteePlayerName));

    public Task<bool> AnswerApplicationInvitationAsync(
        long playerId, string playerName, int playerLevel, GuildAnswer answer) =>
        ShowingRefusalAsync(Inbox.AnswerApplicationInvitationAsync(playerId, playerLevel, playerName, answer));

    public Task<bool> ApplyToGuildAsync(long guildId, string guildName, int requiredPlayerLevel) =>
        ShowingRefusalAsync(Joining.ApplyAsync(guildId, guildName, requiredPlayerLevel));

    public Task<bool> AcceptInvitationAsync(long guildId, string guildName, long invitationMessageId) =>
        ShowingRefusalAsync(Joining.AcceptInvitationAsync(guildId, guildName, invitationMessageId));

    public Task<bool> DeclineInvitationAsync(long guildId, string guildName) =>
        ShowingRefusalAsync(Inbox.DeclineInvitationAsync(guildId, guildName));

    public Task<bool> StartGuildProject(int projectBalancingId, int difficultyLevel) =>
        TryProjectChangeAsync(() => Projects.StartGuildProject(projectBalancingId, difficultyLevel));

    public Task<bool> CancelGuildProject(int projectBalancingId) =>
        TryProjectChangeAsync(() => Projects.CancelGuildProject(projectBalancingId));

    public async Task RequestGuildProjectInfo()
    {
        try
        {
            await Projects.GetGuildProjectInfoAsync();
        }
        catch (Exception trouble) when (trouble is not OperationCanceledException)
        {
            Log.Exception<GuildService>(trouble);
        }
    }

    /// <summary>A letter tells it as well.</summary>
    void Expel()
    {
        var name = LocalizerParams.CreateUnlocalizedPlainText(CurrentGuild?.Name);
        Own.Lose();
        Get<IFloatingTextService>()
            .ShowText(Get<UiRoot>().WindowBounds.Center, LocalizerParams.CreateText("guild.expelled", name));
    }

    static bool Exists(GuildAction? action, out GuildAction existing)
    {
        existing = action.GetValueOrDefault();
        return action is not null;
    }

    async Task<bool> TryProjectChangeAsync(Func<Task> change)
    {
        try
        {
            return await Get<IPlayerRequests>().TryAsync(change());
        }
        catch (MaxAmountOfProjectsReachedException)
        {
            return false; // Another member was quicker; the dialog shows their project.
        }
        catch (Exception trouble) when (trouble is not OperationCanceledException)
        {
            Log.Exception<GuildService>(trouble);
            return false;
        }
    }

    async Task<bool> ShowingRefusalAsync(Task<bool> flow)
    {
        try
        {
            return await flow;
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            Get<IPlayerRequests>().ShowRefusal(trouble);
            return false;
        }
    }
}
