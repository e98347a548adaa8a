using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Runes;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Progression;

public sealed class HudBuffTests : IDisposable
{
    readonly TestIsland island = new(sample: 15);

    public void Dispose() => island.Dispose();

    [Fact]
    public void Running_runes_spread_out_explain_themselves_and_go_when_they_end()
    {
        var (harvest, coin) = (TestIsland.Design.Runes["harvest"].Id, TestIsland.Design.Runes["coin"].Id);
        island.Ask(new AddItemsCheatRequest
        {
            Item = { TestIsland.Item("harvestRune", 1), TestIsland.Item("coinRune", 1) },
        });
        foreach (var rune in new[] { harvest, coin })
            island.Run(() => island.Get<IShrineService>().ActivateRuneAsync(rune));
        island.Player.RunFor(8); // Until the notice of an achievement no longer covers the bar.
        var bar = island.Player.Find<HudBuffHandler>()!;
        Assert.Equal(2, bar.All<HudRune>().Count());

        island.Player.Click(bar);
        island.Player.RunFor(1);
        foreach (var rune in bar.All<HudRune>().ToList())
        {
            island.Player.PointAt(rune.WindowBounds.Center);
            island.Player.Wait<TooltipBubble>(bubble => bubble.Source.At == rune);
        }
        island.Player.ClickAt(new(960, 700));
        island.Player.Until(() => !bar.IsExpanded);

        foreach (var rune in new[] { harvest, coin })
            island.Ask(new SetRuneRemainingTimeCheatRequest { BalancingId = rune.Value, RemainingSeconds = 2 });
        island.Player.Until(() => !bar.All<HudRune>().Any() && !bar.Interactable);
    }
}
