using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Progression;

public sealed class SeasonOpeningTests
{
    [Fact]
    public void An_island_from_before_the_seasons_joins_the_running_one_at_its_level()
    {
        using var island = new TestIsland(oldWorld: true, calendar: true);
        var seasonPass = island.Get<IQuestService>().SeasonalQuests;
        Assert.False(seasonPass.TryGetRunningSeasonPassEvent(out _));

        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("experience", 6000) } });
        island.Player.Until(() =>
        {
            foreach (var view in island.Get<IUiStackingService>().Views.ToList()) view.CompleteWithDefault();
            seasonPass.GetRewardIndicesOfInterest(out _, out _, out var isWelcomeReady);
            return isWelcomeReady && seasonPass.GetAmountOfTasksOfType(QuestType.DailySeasonQuest) == 3;
        }, limit: 120);
    }

    [Fact]
    public void Who_reaches_its_level_on_another_computer_finds_the_season_on_coming_back()
    {
        using var home = new TestIsland(sample: 9, calendar: true);
        home.Player.RunFor(1);
        Assert.Null(home.Player.Find<SeasonPassHudButton>());
        var enough = TestIsland.Design.PlayerLevels.Find(new(10))!.Requirements!.CurrentResourceState[0].Amount;
        using (var laptop = new TestIsland(
            guestOf: home, configure: options => options with { Secrets = home.Options.Secrets }))
        {
            var missing = TestIsland.Item("experience", enough - laptop.Amount("experience"));
            laptop.Ask(new AddItemsCheatRequest { Item = { missing } });
            laptop.Player.Wait<LevelUpDialog>();
        }

        var question = home.Player.Wait<LoginDetectedDialog>(view => view.Interactable);
        home.Player.Click(question.All<Button>().Last());
        home.Connect();
        home.Player.Wait<SeasonPassHudButton>();
    }
}
