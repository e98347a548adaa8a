using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tests.Play;
using Kestrel.Tidewood.Game.Tutorial;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

public sealed class LessonTests
{
    static readonly int[] FirstMinutes = [1, 2, 3, 4];

    [Theory]
    [InlineData(800, 600)]
    [InlineData(3840, 2160)]
    public void Who_presses_only_what_is_pointed_at_learns_to_bake_bread(int width, int height)
    {
        using var island = Start();
        ((NoScreen)island.Get<IScreen>()).Size = new(width, height);
        var player = new ObedientPlayer(island);

        player.PlayUntil(() => HasFinished(island), limit: 480);

        Assert.True(player.LongestWait < 30, $"Nothing was pointed at for {player.LongestWait:0} s.");
    }

    [Fact]
    public void A_lesson_goes_on_where_a_killed_game_or_a_lost_connection_has_left_it()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        for (var presses = 3; !HasFinished(island); presses += 3)
        {
            player.PlayUntil(() => player.Pressed.Count >= presses || HasFinished(island), limit: 120);
            if (presses % 2 == 0) island.RestartGame();
            else
            {
                island.Server.Stop();
                island.Player.RunFor(1);
                island.Server.Start();
                island.Connect();
            }
            island.Enter();
        }
    }

    [Fact]
    public void Who_presses_everything_else_can_still_follow()
    {
        using var island = Start();
        var child = new Fumbler(island, seed: 7);
        child.Play(TimeSpan.FromMinutes(2));
        child.CanGetHome();

        new ObedientPlayer(island).PlayUntil(() => HasFinished(island), limit: 1200);
    }

    [Fact]
    public void Who_carries_a_building_to_where_it_does_not_fit_is_led_to_a_free_place()
    {
        using var island = Start();
        var player = new ObedientPlayer(island);
        var placement = island.Get<IBuildingPlacement>();
        player.PlayUntil(() => placement.Held.Current is not null, limit: 240);
        placement.Move(island.Building("storage-1").Get<GridTransform>());
        Assert.False(placement.Fits.Current);

        player.PlayUntil(() => placement.Held.Current is null, limit: 10);

        Assert.True(island.Building("windmill-1").Exists);
    }

    static bool HasFinished(TestIsland island) =>
        FirstMinutes.All(island.Get<ITutorialService>().IsTutorialGuidanceFinished);

    static TestIsland Start() => new TestIsland(
        keepsWorld: true, design: TestIsland.DesignWithStory, frame: .1,
        configure: options => options with { HasTutorial = true }).Enter();
}
