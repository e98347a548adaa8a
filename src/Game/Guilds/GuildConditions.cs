using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Projects;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>Questions about the player's guild that can be watched.</summary>
public sealed class GuildConditions(Toolbox tools, IEventsDispatcher events)
{
    IGuildService Guilds => tools.Get<IGuildService>();

    IGuildProjectManagement Projects => tools.Get<IGuildProjectManagement>();

    bool IsInProbation =>
        Guilds.IsPlayerInGuild && tools.Get<IGuildMemberManagement>()
            .IsMemberInProbation(tools.Get<IPlayerService>().PlayerId.Current);

    public IConditionCheck PlayerInGuildCondition(bool hasToBeInGuild = true) =>
        new EventCondition(events, () => Guilds.IsPlayerInGuild == hasToBeInGuild).On<GuildUpdatedEvent>();

    /// <summary>Outside a guild nobody is in probation.</summary>
    public IConditionCheck PlayerInProbationCondition(bool hasToBeInProbation = true) =>
        new EventCondition(events, () => IsInProbation == hasToBeInProbation).On<PlayerProbationStatusUpdatedEvent>();

    public IConditionCheck RunningGuildProjectCondition(bool hasToHaveRunningProject = true) =>
        new EventCondition(events, () => Projects.TryGetRunningProject(out _) == hasToHaveRunningProject)
            .On<GuildProjectsUpdatedEvent>();

    /// <summary>A project that isn't running is neither seen nor unseen.</summary>
    public IConditionCheck RunningGuildProjectSeenCondition(bool hasToHaveSeenRunningProject = true) =>
        new EventCondition(events, () =>
                Projects.TryGetRunningProject(out var project) && IsSeen(project) == hasToHaveSeenRunningProject)
            .On<GuildProjectsUpdatedEvent>().On<GuildProjectSeenStatusUpdatedEvent>();

    /// <summary>The running project has at most that long left.</summary>
    public IConditionCheck ProjectTimeRemainingCondition(int remainingTimeInSeconds) =>
        new ProjectTimeRemainingCondition(tools, events, remainingTimeInSeconds);

    bool IsSeen(GuildProjectParam project) =>
        tools.Get<ISaveService>().Get(SaveKeys.SeenCurrentProject) == project.GetSaveStringValue();
}
