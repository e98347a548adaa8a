/*
 * Checks what a player notices about happiness: the row that tells its effect on costs, and the
 * sound when it changes. The first test builds the row straight from the design and compares its
 * localized texts. The second plays a real change and searches the audio service's own report for
 * the sound.
 */
using System.Text;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Game.Data.HappinessBonuses;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Data;

public sealed class HappinessTests
{
    /// <summary>
    /// The indicator follows the costs and so has the opposite sign of happiness: 100 makes them
    /// 63% lower and gives -1, while -10 makes them 31% higher and gives 1. The texts use the true
    /// minus sign, not a hyphen.
    /// </summary>
    [Theory]
    [InlineData(100, "+100", "−63%", -1)]
    [InlineData(0, "0", "0%", 0)]
    [InlineData(-10, "−10", "+31%", 1)]
    public void A_row_tells_what_happiness_does_to_costs(long happiness, string amount, string bonus, int indicator)
    {
        var design = TestIsland.Design;
        using var game = new ScriptedGame();
        game.Enter(new() { BuffId = { design.Buffs["homeHappiness"].Id.Value } });

        var row = HappinessBonusesItemData.ForIsland(
            design, design.BuildingGrounds["home"], 0, happiness, game.Get<IBuffService>());

        var texts = game.Get<ILocalizationService>();
        Assert.Equal(
            (amount, bonus, indicator),
            (texts.Localize(row.HappinessText).Text, texts.Localize(row.Bonus).Text, row.IncreaseIndicator));
    }

    [Fact]
    public void A_change_of_mood_is_heard()
    {
        using var island = new TestIsland().Enter();

        island.Give(("happiness", 50));
        island.Player.RunFor(.1);

        var playing = new StringBuilder();
        island.Get<IAudioService>().FillWithDetailedInfo(playing);
        Assert.Contains("Playing: badge", $"{playing}");
    }
}
