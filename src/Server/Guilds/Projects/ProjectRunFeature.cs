/*
 * Carries a project run from its beginning to its end. Begin copies the tasks and sets the end;
 * completion, failure and cancelling all leave through MoveOn, which begins the queued project if
 * there is one. A scheduled job under the guild's id calls Fail when time is up, so EndTime and
 * the job must change together, which is why both are set in EndAt. Complete and MoveOn leave the
 * push to their callers, while Fail sends its own.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Inbox;

namespace Kestrel.Tidewood.Server.Guilds.Projects;

/// <summary>Begins and ends the runs of projects, whether any member is there or not.</summary>
sealed class ProjectRunFeature(
    DesignData design, Clock clock, Schedule schedule, GuildStore guilds, Players players,
    BuffFeature buffs, InboxFeature inbox, GuildLevelFeature levels, GuildLog log, ProjectRecords records,
    ProjectTournamentFeature tournament) : Feature
{
    const string EndJob = "endGuildProject";

    public void Begin(Guild guild, Id<GuildProjectType> project, ProjectDifficulty level)
    {
        guild.Get<GuildProjectState>().Running = new()
        {
            Project = project, Difficulty = level.Level, StartTime = clock.Now,
            Tasks = [.. level.RequiredResources.Select(wanted => new ProjectTask { Wanted = wanted })],
        };
        EndAt(guild, clock.Now + level.Duration);
    }

    /// <summary>
    /// Needs a running project. Begin therefore sets Running before it calls this.
    /// </summary>
    public void EndAt(Guild guild, int time)
    {
        guild.Get<GuildProjectState>().Running!.EndTime = time;
        schedule.Set(EndJob, guild.Id, time);
    }

    /// <summary>Drops the running project, and begins the one that waits.</summary>
    public void MoveOn(Guild guild)
    {
        var state = guild.Get<GuildProjectState>();
        var next = state.Queued;
        state.Running = null;
        state.Queued = null;
        // Has to come before Begin: the next run's job has the same name and guild id, and a later
        // cancel would remove it.
        schedule.Cancel(EndJob, guild.Id);
        // A queued project whose level has left the design is dropped, and the guild is then free
        // to start another.
        if (next is not null && LevelOf(next.Project, next.Difficulty) is { } level)
            Begin(guild, next.Project, level);
    }

    /// <summary>Pays the guild and its helpers for the running project.</summary>
    public void Complete(Guild guild)
    {
        var run = guild.Get<GuildProjectState>().Running!;
        log.Write(guild, null, GuildLogType.ProjectWasCompleted, run.Project.Value, run.Difficulty);
        // Without its level the run brings no rewards and counts for nothing, but MoveOn still
        // frees its place.
        if (LevelOf(run.Project, run.Difficulty) is { } level)
        {
            CountCompletion(guild, run);
            levels.Grant(guild, [.. level.GuildRewards, .. tournament.Score(guild, run.Project, level)]);
            SendLetters(run, level);
        }
        MoveOn(guild);
    }

    [Job(EndJob)]
    public void Fail(long guildId)
    {
        // The guild or its run may be gone when the job fires; then there is nothing to end.
        if (guilds.Find(guildId) is not { } guild || guild.Get<GuildProjectState>().Running is not { } run)
            return;

        log.Write(guild, null, GuildLogType.ProjectFailed, run.Project.Value, run.Difficulty);
        MoveOn(guild);
        records.Push(guild);
    }

    /// <summary>Null if the design has lost it meanwhile.</summary>
    ProjectDifficulty? LevelOf(Id<GuildProjectType> project, int difficulty) =>
        design.GuildProjects.Find(project)?.GetDifficultyLevel(difficulty);

    void CountCompletion(Guild guild, ProjectRun run)
    {
        var state = guild.Get<GuildProjectState>();
        var record = state.RecordOf(run.Project);
        // Only the highest unlocked difficulty counts: with 3 unlocked, completing 2 changes
        // nothing. If 4 needs 5 completions, the fifth at 3 unlocks it and resets the count to 0.
        // At the last difficulty the comparison is with null and thus false, so the count just
        // grows.
        if (run.Difficulty == record.MaxDifficulty)
            state.Records[run.Project] =
                (record with { Completions = record.Completions + 1 }).Unlocking(design.GuildProjects[run.Project]);
    }

    void SendLetters(ProjectRun run, ProjectDifficulty level)
    {
        var ranking = records.Ranking(run);
        // All rewards are worked out before the first letter goes out, because each letter lists
        // everyone's. They keep the order of the ranking, and a rank without a reward gets an
        // empty entry, so that both lists match place by place; its own letter has no attachment.
        var rewards = ranking.ConvertAll(place =>
            level.GetRewardForRank(place.Rank, ranking.Count, buffs.Active(players.Peek(place.PlayerId)!)));
        foreach (var (place, reward) in ranking.Zip(rewards))
            inbox.Send(place.PlayerId, new(InboxMessageType.GuildProjectCompletedMessage)
            {
                Title = new InboxMessageGuildProjectCompletedTitleParam
                {
                    BalancingId = run.Project.Value, DifficultyLevel = run.Difficulty,
                },
                Body = new InboxMessageGuildProjectCompletedBodyParam
                {
                    BalancingId = run.Project.Value, DifficultyLevel = run.Difficulty, Rank = place.Rank,
                    Duration = clock.Now - run.StartTime, EndTime = clock.Now, Contribution = { ranking },
                    ContributionReward = { rewards.Select(each => each?.ToItemParam() ?? new()) },
                },
                Attachments = reward is { } earned ? [earned] : [],
            });
    }
}
