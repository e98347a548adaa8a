using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Achievements;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Research;
using Kestrel.Tidewood.Game.Progression.Runes;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Progression;

/// <summary>Research, runes and achievements, by the player's buttons.</summary>
public class LongGoalsTests
{
    [Fact]
    public void A_level_is_bought_once_and_the_sixth_opens_the_next_shelf()
    {
        using var island = new TestIsland(sample: 12);
        Give(island, "bread", "wood", "pretzel", "soup", "cheese", "stone");
        var research = island.Get<IResearchService>();
        Tap(island, entity => entity.TryGet<Building>(out var known) && research.IsResearchBuilding(known.Type.Id));
        var dialog = island.Player.Wait<ResearchDialog>();
        var coins = island.Amount("coins");

        Select("saws-1");
        Assert.True(SaysWhatIsMissing());
        Select("furrows-1");
        Assert.False(SaysWhatIsMissing());
        PressTwiceAndLoseTheAnswer(island, dialog.Find<CostButton>()!);
        Assert.Equal(1, research.GetCurrentCategoryLevel(ResearchCategory.Production));
        Assert.Equal(coins - 400, island.Amount("coins"));

        var announced = new List<int>();
        island.Events.AddListener<ResearchBeginUpgradeEvent>(begun => announced.Add(begun.UnlockedTierId));
        foreach (var book in (string[])["furrows-1", "furrows-1", "furrows-1", "sails-1", "sails-1"])
        {
            Select(book);
            island.Finish(dialog.Find<CostButton>()!.PressAsync());
        }
        Assert.Equal([-1, -1, -1, -1, 2], announced);
        Assert.True(research.TryGetResearchLevel(TestIsland.Design.Researches["saws-1"].Id, out _));
        Assert.False(research.TryGetNextResearchLevel(TestIsland.Design.Researches["furrows-1"].Id, out _));
        Assert.Equal(["furrows-1-4", "sails-1-2"], island.Get<IBuffService>().Active.Current
            .Where(buff => buff.TitleKey.StartsWith("research.")).Select(buff => buff.Name));

        void Select(string name)
        {
            island.Player.Click(island.Player.Wait<ResearchBookView>(book => book.Research?.Name == name));
            island.Player.RunFor(.6);
        }

        bool SaysWhatIsMissing() => dialog.All<Localizer>()
            .Any(text => text.Shows is LocalizerParams.Keyed { Key: "research.finishResearch" });
    }

    [Fact]
    public void Quick_clicks_buy_no_second_level_at_a_price_that_nobody_has_read()
    {
        using var island = new TestIsland(sample: 12);
        Give(island, "bread", "wood", "pretzel", "soup", "cheese", "stone");
        island.Start(() => island.Get<IUiStackingService>().AskAsync(new ResearchDialog()));
        island.Player.Click(island.Player.Wait<ResearchBookView>(book => book.Research?.Name == "furrows-1"));
        island.Player.RunFor(1);
        island.Player.PointAt(island.Player.Wait<CostButton>().WindowBounds.Center);
        for (var click = 0; click < 4; click++)
        {
            island.Player.Press(Key.MouseLeft);
            island.Player.RunFor(.35);
        }
        Assert.Equal(1, Level());
        island.Player.RunFor(.6);
        island.Player.Press(Key.MouseLeft);
        island.Player.Until(() => Level() == 2);

        int Level() => island.Get<IResearchService>().GetCurrentCategoryLevel(ResearchCategory.Production);
    }

    [Fact]
    public void A_level_that_is_bought_behind_another_dialog_shows_what_the_next_one_costs()
    {
        using var island = new TestIsland(sample: 12);
        var views = island.Get<IUiStackingService>();
        island.Start(() => views.AskAsync(new ResearchDialog()));
        island.Player.Click(island.Player.Wait<ResearchBookView>(book => book.Research?.Name == "furrows-1"));
        island.Player.RunFor(.6);
        var upgrade = island.Player.Wait<CostButton>();

        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
        island.Player.Click(upgrade);
        island.Player.Until(island.Wire.HoldsAnswer, what: "the server's answer");
        var cover = new ResearchOverviewPopUp([]);
        island.Start(() => views.AskAsync(cover));
        island.Player.Until(() => !upgrade.IsInSight, what: "the covered dialog");
        island.Wire.IsSilent = false;
        island.Player.WaitsForOutsideWork = true;
        island.Player.Until(() => !upgrade.IsBusy, what: "the new level");

        cover.CompleteWithDefault();
        island.Player.RunFor(.6);
        Assert.Equal(620, upgrade.Cost?.Amount);
    }

    [Fact]
    public void Books_that_the_server_withheld_at_the_login_are_there_once_the_library_is_opened()
    {
        using var island = new TestIsland(sample: 12, connects: false);
        island.Wire.RefuseNextCommand(CommandCode.ResearchInfo, StatusCode.CommandFailed);
        island.Connect();
        Assert.Single(island.Errors);
        island.Errors.Clear();

        island.Start(() => island.Get<IUiStackingService>().AskAsync(new ResearchDialog()));
        island.Player.Wait<ResearchBookView>(book => book.Research is not null);
    }

    [Fact]
    public void The_library_comes_to_an_island_from_before_it_existed()
    {
        using var island = new TestIsland(oldWorld: true);
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("experience", 2500) } });
        island.Player.Until(() =>
        {
            foreach (var view in island.Get<IUiStackingService>().Views.ToList()) view.CompleteWithDefault();
            return island.Get<Engine.Entities.World>().With<Building>().ToList()
                .Exists(entity => entity.Get<Building>().Type.Name == "library-1");
        }, limit: 120);
    }

    [Fact]
    public void A_rune_counts_on_both_sides_while_it_runs_and_leaves_other_grants_of_its_buff_alone()
    {
        var rune = TestIsland.Design.Runes["vigour"];
        var sample = TestIsland.Design.StartingAt(15);
        using var island = new TestIsland(
            design: sample.With(sample.Start with { Buffs = [.. sample.Start.Buffs, .. rune.BuffId] }));
        Tap(island, entity => entity.Has<ShrineBuildingTag>());
        var offered = island.Player.Wait<RuneItemCellView>(cell => cell.Item.AvailableRune.BalancingId == rune.Id);
        island.Player.Click(offered);
        island.Player.RunFor(.6);
        island.Player.Click(island.Player.Ui.FindControl("shrine.place")!);
        var confirmation = island.Player.Wait<ActivateRuneConfirmationDialog>();

        PressTwiceAndLoseTheAnswer(island, confirmation.All<Button>().Last());
        Assert.Equal(1, island.Amount("vigourRune"));
        Assert.Equal(
            [
                RuneSlotState.ActiveRune, RuneSlotState.NoActiveRuneSlotSelectedRuneUnavailable,
                RuneSlotState.NoActiveRuneSlotUnselected,
            ],
            island.Player.Wait<ShrineDialog>().All<RuneSlot>().Select(slot => slot.State));
        Assert.Equal((70, 70), MostEnergy());

        var shrine = island.Get<IShrineService>();
        var shorten = new SetRuneRemainingTimeCheatRequest { BalancingId = rune.Id.Value, RemainingSeconds = 3 };
        shrine.SetActiveRunes(island.Ask(shorten).Rune);
        island.Player.RunFor(5);
        Assert.DoesNotContain(island.Player.Ui.All<RuneSlot>(), slot => slot.State == RuneSlotState.ActiveRune);
        Assert.Equal(50, MostEnergy().Client);
        Assert.Empty(island.Ask(new ShrineInfoRequest()).Rune);

        (double Client, double Server) MostEnergy()
        {
            island.Ask(new SkipEnergyTimeCheatRequest { Seconds = 100_000 });
            return (
                island.Get<IBuffService>().GetBuffedValue(BuffQuery.ForEnergyMaximum(TestIsland.Design.Energies[0])),
                island.Ask(new EnergyUpdateRequest()).Energy[0].Amount);
        }
    }

    [Fact]
    public void A_completed_level_is_told_and_paid_once()
    {
        using var island = new TestIsland(sample: 5);
        var achievements = island.Get<IAchievementService>();
        var regular = TestIsland.Design.Achievements["regular"];
        achievements.UpdateAnyAchievementClaimable(false);
        island.Ask(new AddAchievementProgressCheatRequest { BalancingId = regular.Id.Value, Amount = 12 });
        island.Player.Until(() => achievements.CanAnyAchievementBeClaimed);
        var gems = island.Amount("gems");

        island.LoseAnswer(() => Tap(island, entity => entity.Has<AchievementEntityTag>()));
        island.Player.RunFor(1);
        var cell = island.Player.Wait<AchievementCellView>(cell => cell.Item.Achievement == regular);
        PressTwiceAndLoseTheAnswer(island, cell.Find<Button>()!);

        Assert.Equal(gems + 2, island.Amount("gems"));
        var shown = island.Player.Wait<RecyclingList<AchievementCellViewData>>().Items[0];
        Assert.Equal((1, false, 12 / 50f), (shown.AchievementLevel, shown.CanBeClaimed, shown.ProgressPercent));
    }

    [Fact]
    public void A_level_that_is_paid_already_is_announced_no_more()
    {
        using var island = new TestIsland(sample: 5);
        var achievements = island.Get<IAchievementService>();
        var toasts = island.Get<IInGameNotificationService>();
        var regular = TestIsland.Design.Achievements["regular"];
        achievements.UpdateAnyAchievementClaimable(false);
        toasts.PauseNotifications(this);
        island.Ask(new AddAchievementProgressCheatRequest { BalancingId = regular.Id.Value, Amount = 12 });
        island.Player.Until(() => achievements.CanAnyAchievementBeClaimed);
        island.Finish(island.Start(() => achievements.ClaimAchievementAsync(regular.Id)));

        toasts.ResumeNotifications(this);
        island.Player.RunFor(1);
        Assert.Null(island.Player.Find<AInGameNotificationDisplay>());
    }

    [Fact]
    public void An_achievement_asked_for_while_the_list_is_on_its_way_is_the_one_that_is_shown()
    {
        using var island = new TestIsland(sample: 5);
        var achievements = island.Get<IAchievementService>();
        island.Ask(new AddAchievementProgressCheatRequest
        {
            BalancingId = TestIsland.Design.Achievements["regular"].Id.Value, Amount = 12,
        });
        island.Player.Until(() => achievements.CanAnyAchievementBeClaimed);
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
        achievements.ShowAchievementDialogInBackground(null);
        island.Player.Until(island.Wire.HoldsAnswer, what: "the server's answer");

        var wanted = TestIsland.Design.Achievements.Last();
        achievements.ShowAchievementDialogInBackground(wanted.Id);
        island.Wire.IsSilent = false;
        island.Player.WaitsForOutsideWork = true;
        island.Player.RunFor(2);

        Assert.Contains(island.Player.Ui.All<AchievementCellView>(), cell => cell.Item.Achievement == wanted);
    }

    [Fact]
    public void After_a_claim_the_next_achievement_stays_under_the_pointer()
    {
        using var island = new TestIsland(sample: 17);
        island.Get<IAchievementService>().ShowAchievementDialogInBackground(null);
        var list = island.Player.Wait<RecyclingList<AchievementCellViewData>>(list => list.Items.Count > 0);
        island.Player.RunFor(1);
        var waiting = list.Items.Where(cell => cell.CanBeClaimed).Select(cell => cell.Achievement).ToList();
        var (aimed, next) = (waiting[2], waiting[3]);
        _ = list.JumpToAsync(list.Items.ToList().FindIndex(cell => cell.Achievement == aimed));
        island.Player.RunFor(.5);
        var place = CellOf(next).WindowBounds;

        island.Player.Click(CellOf(aimed).Find<Button>()!);
        island.Player.Until(() => CellOf(aimed).Item.AchievementLevel == 1);
        island.Player.RunFor(1);

        Assert.Equal(place, CellOf(next).WindowBounds);

        AchievementCellView CellOf(AchievementType achievement) =>
            island.Player.Wait<AchievementCellView>(cell => cell.Item.Achievement == achievement);
    }

    [Fact]
    public void A_lost_second_leaves_the_achievements_where_the_player_reads_them()
    {
        using var island = new TestIsland(sample: 17);
        island.Get<IAchievementService>().ShowAchievementDialogInBackground(null);
        var list = island.Player.Wait<RecyclingList<AchievementCellViewData>>(list => list.Items.Count > 0);
        island.Player.RunFor(1);
        _ = list.JumpToAsync(list.Items.Count - 1);
        island.Player.RunFor(.5);
        var (before, place) = (list.Items, list.Scroll);

        island.Wire.Cut();
        island.Player.Until(() => list.Items != before && island.Get<INetworkService>().IsConnected.Current);
        island.Player.RunFor(1);

        Assert.Equal(place, list.Scroll);
    }

    static void Give(TestIsland island, params string[] goods) => island.Ask(new AddItemsCheatRequest
    {
        Item = { goods.Select(good => TestIsland.Item(good, 40)) }, IgnoreLimits = true,
    });

    static void Tap(TestIsland island, Predicate<Entity> which) =>
        island.LookAndTap(island.Get<Engine.Entities.World>().With<WorldPosition>().ToList().Find(which));

    static void PressTwiceAndLoseTheAnswer(TestIsland island, Pressable button)
    {
        island.LoseAnswer(() => island.Player.DoubleClickAt(button.WindowBounds.Center));
        island.Player.Until(() => !button.IsBusy);
        island.Player.RunFor(1);
    }
}
