/*
 * Runs a whole test island and checks that the badges for things out of view do not cover other
 * controls. Show opens one kind of control and returns the nodes to avoid, and the test then leads
 * a target around the camera while the badge follows. The other test hangs a sign right where a
 * badge stands and checks when the badge gives way. Layout and camera only progress while the
 * player runs, so each change is followed by RunFor before bounds are read.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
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
        new TestIsland(design: TestIsland.Design.StartingAt(12, "en"), neighbours: true).Enter();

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
            // The target circles at 60 units on the ground, in 60 steps of 6 degrees, around
            // wherever the camera is now. Each step gets .4 seconds for the badge to follow.
            target.Position = Camera.Position + new Vector3(cos, 0, sin) * 60;
            island.Player.RunFor(.4);
            Assert.All(controls, control => Assert.False(
                badge.Button.WindowBounds.Overlaps(control.WindowBounds), $"{control.Path} at {degrees}°"));
        }
    }

    [Fact]
    public void A_badge_makes_way_for_a_sign_only_once_the_camera_rests()
    {
        var badge = island.Get<IOffScreenIndicatorService>().CreateIndicator();
        // So far to the left that the small camera moves below hardly change its direction, and
        // the badge would stay put by itself.
        badge.SetTarget(island.Player.Ui.Stage.Root.Add(new SceneObject { Position = new(-9000, 0, 0) }));
        Move();
        var before = badge.Button.WindowBounds.Center;
        var sign = new ReadySign("star");
        // The badge's centre is turned into the ground point beneath it, so that the sign, hung
        // just above the ground, appears under the badge.
        island.Get<Engine.Entities.World>().Create()
            .Set(new WorldPosition(island.Get<WorldCamera>().GroundAt(before)!.Value)).HangSign(sign, height: .01f);
        // The camera is still moving here, so the overlap has to remain and the badge may shift by
        // 5 at most. Only the second of rest after it lets the badge make way.
        Move();
        Assert.True(sign.WindowBounds.Overlaps(badge.Button.WindowBounds));
        Assert.InRange(Vector2.Distance(before, badge.Button.WindowBounds.Center), 0, 5);

        island.Player.RunFor(1);
        Assert.False(sign.WindowBounds.Overlaps(badge.Button.WindowBounds));

        // Nudges the camera in each of 20 steps, .2 units within a second, so that it does not
        // come to rest in between.
        void Move()
        {
            for (var step = 0; step < 20; step++)
            {
                Camera.Place(Camera.Position + Vector3.UnitX * .01f);
                island.Player.RunFor(.05);
            }
        }
    }

    /// <summary>
    /// Brings the wanted controls on screen and returns the nodes a badge must not overlap. Any
    /// name without a branch of its own ends up at the chat.
    /// </summary>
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
            // Signs that are not enabled are left out, since a badge need not avoid them.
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
            // The task is dropped rather than awaited, so Run can end at once; the Wait below is
            // what holds the test until the panel is there.
            _ = island.Get<IChatService>().OpenChatPanelAsync("");
            return Task.CompletedTask;
        });
        return [island.Player.Wait<ChatPanel>().Find<Panel>()!];
    }
}
