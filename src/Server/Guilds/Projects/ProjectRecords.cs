/*
 * Translates the stored project state into protocol messages, for answers and pushes alike,
 * without changing it. All goes by the design, not by the state: a project without a record
 * appears with default values, and one that the design no longer has is left out. Ranking does the
 * same for the helpers of a single run, and its order also decides their rewards.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Projects;

/// <summary>Projects and their rankings as they travel.</summary>
sealed class ProjectRecords(DesignData design, Clock clock, Players players, GuildRoster roster)
{
    public List<GuildProjectParam> All(Guild guild)
    {
        var state = guild.Get<GuildProjectState>();
        return [.. design.GuildProjects.Select(project => ToParam(project, state))];
    }

    /// <summary>
    /// Callers whose answer already carries the list name the sender as the exception.
    /// </summary>
    public void Push(Guild guild, long except = 0) => roster.Push(
        guild,
        new GuildProjectUpdateResponse { GuildProject = { All(guild) }, Timestamp = clock.Milliseconds },
        except);

    /// <summary>The best first. No two share a rank.</summary>
    public List<GuildProjectContributionParam> Ranking(ProjectRun run) =>
    [
        .. from place in run.Helpers.OrderByDescending(helper => helper.Points).Index()
        let profile = players.Peek(place.Item.Player)!.Profile
        select new GuildProjectContributionParam
        {
            // The sort is stable, so points of 30, 50 and 30 give the ranks 2, 1 and 3: the
            // earlier helper wins a tie. WatchedAd has one flag per task, so Videos with only 2 in
            // it gives false, false, true for three tasks.
            Rank = place.Index + 1, PlayerId = place.Item.Player, Amount = place.Item.Points,
            Name = profile.Name, Level = profile.Level, CountryCode = profile.Country,
            WatchedAd = { run.Tasks.Select((_, task) => place.Item.Videos.Contains(task)) },
        },
    ];

    /// <summary>
    /// An activation with Running set is the run, one with just a difficulty is the queued project,
    /// and null means neither.
    /// </summary>
    GuildProjectParam ToParam(GuildProjectType project, GuildProjectState state)
    {
        var record = state.RecordOf(project.Id);
        return new()
        {
            BalancingId = project.Id.Value, Completions = record.Completions, MaxDifficultyLevel = record.MaxDifficulty,
            TournamentBoosterAcquisitionTime = record.NextBoosterTime,
            TournamentBoosterAcquisitionRemainingTime = Math.Max(0, record.NextBoosterTime - clock.Now),
            Activation = state.Running?.Project == project.Id ? ToParam(state.Running)
                : state.Queued?.Project == project.Id ? new() { DifficultyLevel = state.Queued.Difficulty }
                : null,
        };
    }

    /// <summary>
    /// The duration follows the present end, so it changes when EndAt moves that. A start at 1000,
    /// an end at 4600 and a clock at 1600 give a duration of 3600 and 3000 remaining.
    /// </summary>
    GuildProjectActivationParam ToParam(ProjectRun run) => new()
    {
        DifficultyLevel = run.Difficulty, Running = true,
        Duration = run.EndTime - run.StartTime, EndTime = run.EndTime, RemainingTime = run.EndTime - clock.Now,
        Task =
        {
            run.Tasks.Select(task => new GuildProjectTaskParam
            {
                BalancingId = task.Wanted.Item.Id, InventoryGroupId = task.Wanted.Item.Group.Value,
                CurrentAmount = task.Collected, TargetAmount = (int)task.Wanted.Amount,
            }),
        },
    };
}
