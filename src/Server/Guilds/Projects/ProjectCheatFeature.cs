/*
 * Lets developers advance the running project, move its end, and set a project's completions and
 * booster time. The first two need a run and act through ProjectContributionFeature and
 * ProjectRunFeature, so that completion, failure and scheduling take the same path as in play. The
 * other two replace a ProjectRecord through Change, whether the project runs or not.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Projects;

/// <summary>The developer commands for the projects of the sender's guild.</summary>
sealed class ProjectCheatFeature(
    DesignData design, Clock clock, GuildRoster roster, ProjectRecords records, ProjectRunFeature runs,
    ProjectContributionFeature contributions) : Feature
{
    /// <summary>It counts as the sender's contribution. Project 0 is whichever runs.</summary>
    [Command(CommandCode.ProgressGuildProjectTasksCheat)]
    ProgressGuildProjectTasksCheatResponse Progress(Player player, ProgressGuildProjectTasksCheatRequest request)
    {
        var guild = roster.Require(player);
        var run = RequireRun(guild);
        if (request.BalancingId != 0 && request.BalancingId != run.Project.Value)
            throw new Refused(StatusCode.GuildProjectNotAvailable);
        if (request.Amount < 0)
            throw new Refused(StatusCode.InvalidInventoryItemAmount);

        // Each task is offered the full amount and Credit caps it: of 10 offered to a task that
        // lacks 4, 4 count. Calling Credit directly passes over the probation check and the buffs
        // of Contribute.
        contributions.Credit(
            guild, player, run.Tasks.Select(task => new ItemTransaction(task.Wanted.Item, request.Amount)));
        return new();
    }

    [Command(CommandCode.SkipGuildProjectTimeCheat)]
    SkipGuildProjectTimeCheatResponse SkipTime(Player player, SkipGuildProjectTimeCheatRequest request)
    {
        var guild = roster.Require(player);
        RequireRun(guild);
        runs.EndAt(guild, clock.EndAfter(request.RemainingTime));
        // Fail writes the log, moves on to the queued project and pushes by itself, so only the
        // other branch has to push.
        if (request.RemainingTime == 0)
            runs.Fail(guild.Id);
        else
            records.Push(guild);
        return new();
    }

    [Command(CommandCode.SetGuildProjectCompletionsCheat)]
    SetGuildProjectCompletionsCheatResponse SetCompletions(
        Player player, SetGuildProjectCompletionsCheatRequest request)
    {
        var project = RequireProject(request.BalancingId);
        if (project.GetDifficultyLevel(request.DifficultyLevel) is null || request.Completions < 0)
            throw new Refused(StatusCode.InvalidData);

        // The new record is put through the unlocking rule at once. If difficulty 3 needs 5
        // completions of difficulty 2, setting 2 with 5 completions stores difficulty 3 with 0.
        // One call unlocks one difficulty at most.
        Change(player, project, record =>
            (record with { MaxDifficulty = request.DifficultyLevel, Completions = request.Completions })
            .Unlocking(project));
        return new();
    }

    [Command(CommandCode.SkipGuildProjectBoosterTimesCheat)]
    SkipGuildProjectBoosterTimesCheatResponse SkipBooster(
        Player player, SkipGuildProjectBoosterTimesCheatRequest request)
    {
        var end = clock.EndAfter(request.RemainingTime);
        Change(player, RequireProject(request.BalancingId), record => record with { NextBoosterTime = end });
        return new();
    }

    void Change(Player player, GuildProjectType project, Func<ProjectRecord, ProjectRecord> change)
    {
        var guild = roster.Require(player);
        var state = guild.Get<GuildProjectState>();
        // RecordOf hands out a default record if there is none, so the change works on a project
        // that was never completed and creates its entry.
        state.Records[project.Id] = change(state.RecordOf(project.Id));
        records.Push(guild);
    }

    GuildProjectType RequireProject(int id) =>
        design.GuildProjects.Find(new(id)) ?? throw new Refused(StatusCode.InvalidProjectId);

    static ProjectRun RequireRun(Guild guild) =>
        guild.Get<GuildProjectState>().Running ?? throw new Refused(StatusCode.GuildProjectNotAvailable);
}
