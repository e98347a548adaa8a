using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class DialogTests : IDisposable
{
    readonly TestIsland island = new();

    VirtualPlayer Player => island.Player;

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_question_is_answered_however_it_ends()
    {
        Assert.True(Ends(() => Press("Quit")));
        Assert.False(Ends(() => Press("Not now")));
        Assert.False(Ends(() => Player.Press(Key.Escape)));
        Assert.False(Ends(() => Player.ClickAt(new(30, 500))));
        Assert.False(Ends(() => Player.Click(Player.Find<SignButton>()!)));
        Assert.False(Ends(() =>
        {
            island.Wire.IsOpen = false;
            island.Wire.Cut();
        }));

        bool Ends(Action end)
        {
            var answer = Ask(new ConfirmDialog("navigation.exit"));
            end();
            return island.Finish(answer);
        }
    }

    [Fact]
    public void What_cannot_be_undone_takes_a_long_press()
    {
        var answer = Ask(new HoldToConfirmDialog("navigation.exit"));
        var yes = Player.Find<HoldButton>()!.WindowBounds.Center;
        Player.Hold(yes, .5);
        Player.RunFor(1);
        Assert.False(answer.IsCompleted);
        Player.Hold(yes, 1.2);
        Assert.True(island.Finish(answer));
    }

    [Fact]
    public void One_of_many_is_chosen_and_none_by_leaving()
    {
        SelectionData<int>[] numbers = [.. Enumerable.Range(1, 50).Select(number => new SelectionData<int>(number, number))];
        var (title, first) = (LocalizerParams.CreateText("dialogs.choose"), numbers[39]);

        var answer = Ask(new SelectionDialog<int>(title, numbers, first));
        Press("41");
        Press("Choose");
        Assert.Equal(41, island.Finish(answer)?.Value);

        answer = Ask(new SelectionDialog<int>(title, numbers, first));
        Player.Press(Key.Escape);
        Assert.Null(island.Finish(answer));
    }

    [Fact]
    public void Escape_leads_out_of_the_game_but_not_without_a_question()
    {
        Player.RunFor(1);
        Player.Press(Key.Escape);
        Player.Wait<ConfirmDialog>();
        Player.RunFor(1);
        Player.Press(Key.Escape);
        Player.RunFor(1);
        Assert.Null(Player.Find<ConfirmDialog>());

        Player.Press(Key.Escape);
        Player.Wait<ConfirmDialog>();
        Press("Quit");
        Player.Until(() => island.Loop.IsQuitting);
    }

    [Fact]
    public void Rewards_are_celebrated_one_by_one_and_then_counted()
    {
        var (gems, coins) = (TestIsland.Design.Constants.HardCurrency, TestIsland.Design.Constants.SoftCurrency);
        var inventory = island.Get<IPlayerInventoryService>();
        var before = inventory.Amount(gems);
        var celebration = island.Start(async () =>
        {
            inventory.Update([new ItemAmount(gems, before + 7).ToParam()]);
            var rewards = new Reward[] { new ItemAmount(gems, 7), new ItemAmount(coins, 5) };
            await island.Get<IRewardCelebrationService>().ShowRewardCelebrationWithPelletDropsAsync(rewards);
            return true;
        });
        Player.Wait<RewardCelebration>();
        for (var press = 0; press < 3; press++)
        {
            Player.RunFor(2);
            Assert.Equal(before, inventory.Shown(gems).Current);
            Player.ClickAt(new Vector2(900, 500));
        }
        island.Finish(celebration);
        Player.Until(() => inventory.Shown(gems).Current == before + 7);
    }

    Task<T?> Ask<T>(View<T> dialog)
    {
        island.Connect();
        var answer = island.Start(() => island.Get<IUiStackingService>().AskAsync(dialog));
        Player.Until(() => dialog.Shown.IsCompleted);
        return answer;
    }

    void Press(string text)
    {
        var label = Player.Wait<Label>(label => label.Text.Text == text);
        Player.Ui.LayOut();
        Player.ClickAt(label.WindowBounds.Center);
    }
}
