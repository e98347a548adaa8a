/*
 * Answers members who list, start or cancel guild projects, and adds the projects to the game
 * state and to the answer on joining. GuildProjectState has one place for a running project and
 * one for a queued one: Start fills a place and Cancel frees one. ProjectRunFeature does the
 * actual beginning and moving on. After a change the log is written and the others get a push,
 * while the sender of a command finds the same list in its answer.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Guilds.Projects;

/// <summary>
/// Reported for a queued project too, at the time it is queued and not when it begins.
/// </summary>
sealed record GuildProjectStarted(Id<GuildProjectType> Project, int Difficulty) : Fact;

/// <summary>Officers choose the guild's projects: one runs, and one may wait for it.</summary>
sealed class GuildProjectFeature(
    DesignData design, RequirementChecker requirements, GuildRoster roster, GuildLog log, ProjectRecords records,
    ProjectRunFeature runs) : Feature, IGuildContent
{
    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        if (roster.Of(player) is { } guild)
            state.GuildProject.Add(records.All(guild));
    }

    public void AddToJoinAnswer(Guild guild, JoinGuildResponse answer) => answer.GuildProject.Add(records.All(guild));

    /// <summary>Begins the project, or queues it while another one runs. Returns the player's guild.</summary>
    public Guild Start(Player player, Id<GuildProjectType> id, int difficulty)
    {
        // The checks all come before the first change, so a refused start leaves no trace in the
        // guild.
        var guild = roster.Require(player, GuildAction.StartProject);
        roster.RequireProven(player);
        player.RequireFeature(FeatureUnlockType.GuildProjects);
        var project = design.GuildProjects.Find(id) ?? throw new Refused(StatusCode.InvalidProjectId);
        foreach (var required in project.Requirements)
            requirements.Require(player, required);
        var state = guild.Get<GuildProjectState>();
        // A project without a record counts as unlocked up to difficulty 1, so 2 is refused until
        // enough completions have raised that.
        if (difficulty > state.RecordOf(id).MaxDifficulty || project.GetDifficultyLevel(difficulty) is not { } level)
            throw new Refused(StatusCode.GuildProjectNotAvailable);
        // A project can't wait behind itself, so the running and the queued one always differ.
        // Cancel relies on this when it tells them apart by their id alone.
        if (state.Running?.Project == id || state.Queued is not null)
            throw new Refused(StatusCode.GuildProjectIsActive);

        if (state.Running is null)
            runs.Begin(guild, id, level);
        else
            state.Queued = new(id, difficulty);
        log.Write(guild, player.Id, GuildLogType.ProjectStarts, player.Id, id.Value, difficulty);
        records.Push(guild, except: player.Id);
        player.Report(new GuildProjectStarted(id, difficulty));
        return guild;
    }

    [Command(CommandCode.GuildProjectInfo)]
    GuildProjectInfoResponse List(Player player, GuildProjectInfoRequest request) =>
        new() { GuildProject = { records.All(roster.Require(player)) } };

    [Command(CommandCode.StartGuildProject)]
    StartGuildProjectResponse StartOrQueue(Player player, StartGuildProjectRequest request) =>
        new() { GuildProject = { records.All(Start(player, new(request.BalancingId), request.DifficultyLevel)) } };

    [Command(CommandCode.CancelGuildProject)]
    CancelGuildProjectResponse Cancel(Player player, CancelGuildProjectRequest request)
    {
        var guild = roster.Require(player, GuildAction.CancelProject);
        var state = guild.Get<GuildProjectState>();
        var isRunning = state.Running?.Project.Value == request.BalancingId;
        if (!isRunning && state.Queued?.Project.Value != request.BalancingId)
            throw new Refused(StatusCode.GuildProjectNotAvailable);

        // Read before MoveOn, which puts the queued project or null in the place of the running
        // one; the log would otherwise get the wrong difficulty.
        var difficulty = isRunning ? state.Running!.Difficulty : state.Queued!.Difficulty;
        // Cancelling the running project lets the queued one begin at once; cancelling the queued
        // one leaves the run alone.
        if (isRunning)
            runs.MoveOn(guild);
        else
            state.Queued = null;
        log.Write(guild, player.Id, GuildLogType.ProjectWasCanceled, player.Id, request.BalancingId, difficulty);
        records.Push(guild, except: player.Id);
        return new() { GuildProject = { records.All(guild) } };
    }
}
