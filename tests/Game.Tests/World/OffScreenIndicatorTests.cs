using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Island.Overview;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Tests.World;

public sealed class OffScreenIndicatorTests : IDisposable
{
    readonly TestIsland island =
        new TestIsland(design: TestIsland.Design.StartingAt(12, isInGuild: true), neighbours: true).Enter();

    IGameCamera Camera => island.Get<IGameCamera>();

    public void Dispose() => island.Dispose();

    [Theory]
    [InlineData("chat")]
    [InlineData("island level")]
    [InlineData("visit")]
    [InlineData("signs")]
    public void Badges_keep_clear_of_what_else_stands_at_the_edge(string what)
    {
        var controls = Show(what);
        island.Player.RunFor(1);
        var badge = island.Get<IOffScreenIndicatorService>().CreateIndicator();
        var target = island.Player.Ui.Stage.Root.Add(new SceneObject());
        badge.SetTarget(target);
        for (var degrees = 0; degrees < 360; degrees += 6)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            target.Position = Camera.Position + new Vector3(cos, 0, sin) * 60;
            island.Player.RunFor(.4);
            Assert.All(controls, control => Assert.False(
                badge.Button.WindowBounds.Overlaps(control.WindowBounds), $"{control.Path} at {degrees}°"));
        }
    }

    List<UiNode> Show(string what)
    {
        if (what == "visit")
        {
            island.Finish(island.Get<IVisitOtherPlayerService>().VisitOtherPlayerAsync(2));
            return [.. island.Player.Wait<VisitHud>().All<Button>()];
        }
        if (what == "signs")
        {
            Camera.Place(Camera.Position, 40);
            island.Player.RunFor(1);
            return [.. island.Get<Engine.Entities.World>().With<WorldSign>()
                .Select(thing => thing.Get<WorldSign>().Node).Where(sign => sign.IsEnabled)];
        }
        if (what == "island level")
        {
            Camera.Place(TestIsland.Design.BuildingGrounds["parrotKey"].Layout.GetCenterPosition());
            return [island.Player.Wait<IslandLevelDisplay>()];
        }
        island.Run(() =>
        {
            _ = island.Get<IChatService>().OpenChatPanelAsync("");
            return Task.CompletedTask;
        });
        return [island.Player.Wait<ChatPanel>().Find<Panel>()!];
    }
}
