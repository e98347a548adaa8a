using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Projects;

/// <summary>The guild's projects: the one that runs, the one that waits, and what each has unlocked.</summary>
sealed class GuildProjectState : IGuildState
{
    public static string Domain => "guildProjects";

    public ProjectRun? Running { get; set; }
    public QueuedProject? Queued { get; set; }

    /// <summary>A project that was never completed has none.</summary>
    public Dictionary<Id<GuildProjectType>, ProjectRecord> Records { get; init; } = [];

    public ProjectRecord RecordOf(Id<GuildProjectType> project) => Records.GetValueOrDefault(project) ?? new();
}

/// <param name="Completions">At the highest unlocked difficulty.</param>
/// <param name="NextBoosterTime">From when completing it grants a tournament booster again.</param>
sealed record ProjectRecord(int MaxDifficulty = 1, int Completions = 0, int NextBoosterTime = 0)
{
    /// <summary>With the next difficulty unlocked, if the completions are enough for that.</summary>
    public ProjectRecord Unlocking(GuildProjectType project) =>
        Completions >= project.GetDifficultyLevel(MaxDifficulty + 1)?.RequiredCompletionsOfPreviousLevelToUnlock
            ? this with { MaxDifficulty = MaxDifficulty + 1, Completions = 0 }
            : this;
}

sealed record QueuedProject(Id<GuildProjectType> Project, int Difficulty);

sealed class ProjectRun
{
    public Id<GuildProjectType> Project { get; init; }
    public int Difficulty { get; init; }
    public int StartTime { get; init; }
    public int EndTime { get; set; }

    /// <summary>Copied from the design at the start, so that a change there doesn't disturb the run.</summary>
    public List<ProjectTask> Tasks { get; init; } = [];

    /// <summary>In the order of their first contribution, which decides between equal points.</summary>
    public List<ProjectHelper> Helpers { get; init; } = [];

    public ProjectHelper HelperOf(long player)
    {
        if (Helpers.Find(helper => helper.Player == player) is not { } helper)
            Helpers.Add(helper = new() { Player = player });
        return helper;
    }
}

sealed class ProjectTask
{
    public Contribution Wanted { get; init; } = new();
    public int Collected { get; set; }

    public int Missing() => (int)Wanted.Amount - Collected;
}

sealed class ProjectHelper
{
    public long Player { get; init; }
    public int Points { get; set; }

    /// <summary>The places of the tasks for which the member has watched a video.</summary>
    public List<int> Videos { get; init; } = [];
}
