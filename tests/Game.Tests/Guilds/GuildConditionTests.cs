using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Projects;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Guilds;

public class GuildConditionTests
{
    [Fact]
    public void Conditions_follow_a_project_from_its_start_into_its_last_seconds()
    {
        using var island = new TestIsland(sample: 9);
        island.FoundGuild();
        var (guilds, conditions) = (island.Get<IGuildService>(), island.Get<GuildConditions>());
        var (seen, unseen) =
            (conditions.RunningGuildProjectSeenCondition(), conditions.RunningGuildProjectSeenCondition(false));
        var isEnding = false;
        using var watch = conditions.ProjectTimeRemainingCondition(300).Watch(now => isEnding = now);
        Assert.Equal((false, false), (seen.Current, unseen.Current));

        island.Run(() => guilds.StartGuildProject(TestIsland.Design.GuildProjects[0].Id.Value, 1));
        island.Ask(new SkipGuildProjectTimeCheatRequest { RemainingTime = 303 });
        island.Run(guilds.RequestGuildProjectInfo);
        Assert.Equal((false, true, false), (seen.Current, unseen.Current, isEnding));

        Assert.True(island.Get<IGuildProjectManagement>().TryGetRunningProject(out var project));
        island.Get<ISaveService>().Set(SaveKeys.SeenCurrentProject, project.GetSaveStringValue());
        island.Player.RunFor(4.5);
        Assert.Equal((true, false, true), (seen.Current, unseen.Current, isEnding));
    }
}
