using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests;

public sealed class FrontDoorTests
{
    [Fact]
    public void A_rail_shows_the_first_four_of_its_open_controls_and_folds_the_rest()
    {
        var isOpen = new Value<bool>(false);
        using var game = new ScriptedGame(new HudFeature(), new Feature(setup =>
        {
            foreach (var order in (int[])[50, 40, 30, 20]) setup.Hud(HudPlace.LeftRail, order, () => Control(order));
            setup.Hud(HudPlace.LeftRail, 10, () => Control(10), () => isOpen);
        }));
        Assert.Equal("20 30 40 50", Shown());

        isOpen.Current = true;
        Assert.Equal("10 20 30 40", Shown());

        game.Player.Click(game.Player.Ui.FindControl("fold")!);
        Assert.Equal("10 20 30 40 50", Shown());

        game.Player.Press(Key.Escape);
        Assert.Equal("10 20 30 40", Shown());

        static UiNode Control(int order) => new() { Name = $"{order}", Width = 100, Height = 100 };

        string Shown()
        {
            game.Player.RunFor(.5);
            return string.Join(' ', game.Player.Ui.All<UiNode>()
                .Where(node => int.TryParse(node.Name, out _) && node.Parent is UiNode { Opacity: > 0 })
                .Select(node => node.Name));
        }
    }

    [Fact]
    public void The_fold_has_a_badge_while_a_control_behind_it_has_one()
    {
        CountBadge[] badges = [new(), new(), new(), new(), new()];
        using var game = new ScriptedGame(new HudFeature(), new Feature(setup =>
        {
            foreach (var (order, badge) in badges.Index())
                setup.Hud(HudPlace.LeftRail, order, () => new UiNode { Width = 100, Height = 100, Children = [badge] });
        }));
        badges[0].Count = 1;
        Assert.False(HasBadge());

        badges[4].Count = 1;
        Assert.True(HasBadge());

        badges[4].Count = 0;
        Assert.False(HasBadge());

        bool HasBadge()
        {
            game.Player.RunFor(.5);
            return game.Player.Ui.FindControl("fold")!.Find<AlertBadge>() is not null;
        }
    }

    [Fact]
    public void A_mode_and_the_hiding_of_the_hud_last_until_their_last_holder_leaves()
    {
        using var island = new TestIsland();
        var modes = island.Get<ITidewoodGlobalsService>();
        var hud = island.Get<IHud>();
        var storage = island.Player.Wait<StorageButton>();
        IDisposable[] first = [modes.Enter(TidewoodFlag.Fishing), hud.Hide(HudPlace.All)];
        IDisposable[] second = [modes.Enter(TidewoodFlag.Fishing), hud.Hide(HudPlace.Bottom)];

        Assert.Equal((true, true), After(first));
        Assert.Equal((false, false), After(second));

        (bool IsOn, bool IsHidden) After(IDisposable[] leaving)
        {
            foreach (var held in leaving) held.Dispose();
            island.Player.RunFor(1);
            return (modes.IsAnySet(TidewoodFlag.Fishing),
                storage.WindowBounds.Y > island.Player.Ui.WindowBounds.Height);
        }
    }

    [Fact]
    public void Every_listener_of_a_push_hears_it()
    {
        var heard = new List<string>();
        GameSetup? setup = null;
        using var game = new ScriptedGame(new Feature(door =>
        {
            setup = door;
            door.Push<MaintenanceNotification>(_ => heard.Add("first"));
            door.Push<MaintenanceNotification>(_ => heard.Add("second"));
        }));
        setup!.Pushes[Commands.Of<MaintenanceNotification>().Code](new MaintenanceNotification());
        Assert.Equal(["first", "second"], heard);
    }

    [Fact]
    public void What_two_features_claim_is_an_error()
    {
        using var game = new ScriptedGame(new Feature(setup =>
        {
            setup.SavedKey(new Setting<int>("BELL", 0));
            Assert.Throws<InvalidOperationException>(() => setup.SavedKey(new Setting<bool>("BELL", false)));

            setup.Service(new Value<Feature>());
            setup.Service(new Value<Feature>());
            Assert.Throws<InvalidOperationException>(setup.Get<IValue<Feature>>);
        }));
    }

    sealed class Feature(Action<GameSetup> addTo) : IFeature
    {
        public void AddTo(GameSetup game) => addTo(game);
    }
}
