using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class FishStorageTests : IDisposable
{
    static readonly int Cod = TestIsland.Design.Fishables["cod"].Id.Value;

    readonly TestIsland island = new(sample: 5, frame: 1 / 60d);

    FishingInventory Hold => island.Get<FishingInventory>();

    IUiStackingService Views => island.Get<IUiStackingService>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void Fish_come_first_the_catch_takes_no_place_and_research_adds_places()
    {
        Hold.SetFishingInventory([]);
        Hold.UpdateSingleFishingStorageParam(Fish(3));
        Hold.UpdateSingleFishingStorageParam(Fish(2));
        Hold.UpdateSingleFishingStorageParam(Fish(0));
        Hold.ClearFishingInventorySlot(2);
        island.Get<IBuffService>().AddBuff(TestIsland.Design.Buffs["fish-hold-1"].Id);

        Assert.Equal([3, 1, 2, 4, 5, 6, 7, 8, 9, 10], Hold.GetStoredFishables().Select(slot => slot.Id));
        Assert.Equal(1, Hold.CurrentStoredAmount);
        Assert.True(Hold.TryGetTempStoredFishable(out _));
    }

    [Fact]
    public void A_fish_is_released_from_the_hold_which_then_closes()
    {
        var closed = island.Start(() => Views.AskAsync(new FishingInventoryDialog()));
        island.Player.Click(island.Player.Wait<FishingInventoryCellView>(cell => cell.Index == 3).Button);
        island.Player.RunFor(.5);
        Assert.Null(island.Player.Find<ReleaseFishableDialog>());

        island.Player.Click(island.Player.Wait<FishingInventoryCellView>(cell => cell.Index == 1).Button);
        island.Player.Click(island.Player.Wait<ReleaseFishableDialog>().Release);
        island.Finish(closed);

        Assert.True(island.Ask(new FishingInfoRequest()).FishingStorage[1].IsEmpty());
    }

    [Theory]
    [InlineData("keep", CatchChoice.Keep)]
    [InlineData("escape", CatchChoice.Release)]
    [InlineData("keep without room", CatchChoice.Release)]
    [InlineData("force", CatchChoice.Undecided)]
    public void Only_the_player_lets_a_catch_go(string how, CatchChoice expected)
    {
        if (how == "keep without room") Hold.SetFishingInventory([.. Enumerable.Range(1, 9).Select(Fish)]);
        var choice = island.Start(() => Views.AskAsync(new FishingCatchDialog(Fish(0))));
        var dialog = island.Player.Wait<FishingCatchDialog>();
        island.Player.RunFor(1);
        island.Player.ClickAt(new(20, 540));

        if (how == "force") Views.ForceClose(UiStackingCategory.Dialog);
        else if (how == "escape")
        {
            island.Player.Press(Key.Escape);
            island.Player.Click(island.Player.Wait<ConfirmDialog>().FindControl("catch.letGo.yes")!);
        }
        else island.Player.Click(dialog.Keep);
        if (how == "keep without room")
        {
            island.Player.Wait<SingleButtonDialog>();
            island.Player.Press(Key.Escape);
            island.Player.RunFor(1);
            Assert.False(choice.IsCompleted);
            island.Player.Click(dialog.Release);
        }

        Assert.Equal(expected, island.Finish(choice));
    }

    [Fact]
    public void Presses_that_go_on_from_the_fight_neither_release_the_fish_nor_hide_it()
    {
        var choice = island.Start(() => Views.AskAsync(new FishingCatchDialog(Fish(0))));
        var dialog = island.Player.Wait<FishingCatchDialog>();
        for (var click = 0; click < 10; click++)
        {
            island.Player.RunFor(.2);
            if (click < 3) island.Player.ClickAt(dialog.Keep.WindowBounds.Center);
            else if (click < 6) island.Player.Press(Key.Space);
            else island.Player.ClickAt(dialog.Release.WindowBounds.Center);
        }
        island.Player.RunFor(1);
        Assert.False(choice.IsCompleted);

        island.Player.Click(dialog.Release);
        Assert.Equal(CatchChoice.Release, island.Finish(choice));
    }

    [Fact]
    public void Presses_that_go_on_from_the_fight_leave_a_chest_in_sight()
    {
        var chest = TestIsland.Design.Constants.Fishing.Treasure[0].ToItemParam();
        var seen = island.Start(() => Views.AskAsync(new FishingTreasureCatchDialog(chest)));
        var keep = island.Player.Wait<FishingTreasureCatchDialog>().FindControl("catch.keep")!;
        for (var click = 0; click < 4; click++)
        {
            island.Player.RunFor(.2);
            island.Player.ClickAt(keep.WindowBounds.Center);
        }
        Assert.False(seen.IsCompleted);

        island.Player.RunFor(1);
        island.Player.Click(keep);
        island.Finish(seen);
    }

    static FishingStorageParam Fish(int slot) => new() { Id = slot, FishableId = Cod, Weight = 1234 };
}
