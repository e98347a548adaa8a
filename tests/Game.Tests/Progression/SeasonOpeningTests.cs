using Kestrel.Tidewood.Engine.Ui.Views;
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
}
