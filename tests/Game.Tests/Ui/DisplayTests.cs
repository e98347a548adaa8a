using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class DisplayTests : IDisposable
{
    static readonly ItemId Gems = TestIsland.Design.Constants.HardCurrency;

    readonly TestIsland island = new();
    int done;

    public void Dispose() => island.Dispose();

    [Fact]
    public void What_is_needed_is_ticked_as_soon_as_it_is_there()
    {
        var need = Show(new ItemRequirementDisplay(new(Gems, 1000)) { DoNotShowInventoryValueResources = [] });
        Assert.Null(need.Find<SignView>());
        Own(1000);
        Assert.NotNull(need.Find<SignView>());
        Assert.Equal("1,000/1,000", need.Find<Label>()!.Text.Text);
    }

    [Fact]
    public void Whoever_cannot_pay_is_offered_what_is_lacking()
    {
        Own(0);
        var button = Show(new CostButton { Cost = new(Gems, 5), Action = () => done++ });

        island.Player.Click(button);
        island.Player.Wait<MissingResourcesDialog>().CompleteWithDefault();
        island.Player.RunFor(1);
        Assert.Equal(0, done);

        Own(5);
        island.Player.Click(button);
        island.Player.RunFor(1);
        Assert.Equal(1, done);
    }

    [Fact]
    public void Waiting_gets_cheaper_and_nobody_pays_for_nothing()
    {
        Own(100);
        var now = island.Get<ITimeService>().CurrentUtcTimestampInt;
        var button = Show(new SkipButton(SkipTimerType.Construction, now + 125) { Action = () => done++ });
        Assert.Equal(3, button.Cost?.Amount);
        island.Player.RunFor(30);
        Assert.Equal(2, button.Cost?.Amount);

        island.Player.Click(button);
        island.Player.Click(island.Player.Wait<SkipTimerConfirmationDialog>().Find<SkipButton>()!);
        island.Player.RunFor(1);
        Assert.Equal(1, done);

        island.Player.Click(button);
        island.Player.Wait<SkipTimerConfirmationDialog>();
        island.Player.Until(() => island.Player.Find<SkipTimerConfirmationDialog>() is null, limit: 120);
        Assert.False(button.IsAvailable);
        Assert.Equal(1, done);
    }

    void Own(long gems) => island.Get<IPlayerInventoryService>().Update([new ItemAmount(Gems, gems).ToParam()]);

    T Show<T>(T display) where T : UiNode
    {
        (display.AlignX, display.AlignY) = (Align.Center, Align.Center);
        island.Player.Ui[UiStackingCategory.Hud].Add(display);
        island.Player.RunFor(.1);
        return display;
    }
}
