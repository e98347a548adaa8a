using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Projects;

/// <summary>That project runs already, or one runs and another one waits.</summary>
public sealed class MaxAmountOfProjectsReachedException : Exception;

/// <summary>The guild's projects as the server last told them. One runs at a time, and one more may wait.</summary>
public interface IGuildProjectManagement
{
    /// <summary>Takes over the complete list.</summary>
    void SetGuildProjects(IEnumerable<GuildProjectParam> projects);

    Task<GuildProjectInfoResponse> GetGuildProjectInfoAsync();

    /// <summary>While another project runs, the server queues this one.</summary>
    /// <exception cref="MaxAmountOfProjectsReachedException">Nothing was sent.</exception>
    Task<StartGuildProjectResponse> StartGuildProject(int projectBalancingId, int difficultyLevel);

    Task<CancelGuildProjectResponse> CancelGuildProject(int projectBalancingId);

    /// <summary>False also for one whose time is over.</summary>
    bool TryGetRunningProject([NotNullWhen(true)] out GuildProjectParam? project);

    bool TryGetProjectById(int projectBalancingId, [NotNullWhen(true)] out GuildProjectParam? project);

    /// <summary>One runs and one waits.</summary>
    bool AreMaxAmountOfProjectsRunning();

    /// <summary>Of the difficulty below it. 0 if it is unlocked; -1 for an unknown project or difficulty.</summary>
    int GetRequiredCompletionsUntilDifficultyUnlock(int projectBalancingId, int difficultyLevel);
}
