using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

public sealed class LessonTests
{
    [Fact]
    public void Who_presses_only_what_is_pointed_at_learns_to_bake_bread()
    {
        using var island = new TestIsland(
            design: TestIsland.DesignWithStory, configure: options => options with { HasTutorial = true }).Enter();
        var player = new ObedientPlayer(island);
        var tutorial = island.Get<ITutorialService>();

        player.PlayUntil(() => tutorial.IsTutorialGuidanceFinished(1), limit: 60);
        player.PlayUntil(() => tutorial.IsTutorialGuidanceFinished(2), limit: 180);
        player.PlayUntil(() => tutorial.IsTutorialGuidanceFinished(3), limit: 120);
        player.PlayUntil(() => tutorial.IsTutorialGuidanceFinished(4), limit: 180);
        Assert.True(player.LongestWait < 30, $"{player.LongestWait}");
    }
}
