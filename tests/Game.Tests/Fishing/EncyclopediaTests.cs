/*
 * Checks the fish encyclopedia on two levels: the service, which turns the bit fields of a record
 * into rarities, lures and places, and the dialog, which shows them. Records are put in directly
 * with SetEncyclopediaData and UpdateEncyclopediaParam, or come from the sample island. The dialog
 * tests open the book through the stacking service without awaiting its answer, then click its
 * tabs and wait for what appears.
 */
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Fishing.Encyclopedia;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Ui.Effects;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class EncyclopediaTests : IDisposable
{
    readonly TestIsland island = new(sample: 12);

    IFishingEncyclopediaService Encyclopedia => island.Get<IFishingEncyclopediaService>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_record_tells_rarities_lures_and_only_the_places_where_the_fish_lives()
    {
        var lobster = Fish("lobster").Id;
        Encyclopedia.SetEncyclopediaData([]);
        Encyclopedia.UpdateEncyclopediaParam(new() { FishableId = Fish("oldBoot").Id.Value });
        // Bits are counted from 0. Rarity bits 0, 1 and 3 give rarities 1 and 3, so bit 0 yields
        // none. Lure bits 0, 1 and 4 give null, 2 and 5: the id is the bit plus one, and bit 0
        // stands for no lure. Place bits 0 and 1 give only place 2, because the lobster does not
        // live at the other.
        Encyclopedia.UpdateEncyclopediaParam(new()
        {
            FishableId = lobster.Value, RarityBits = 0b1011, LureBits = 0b10011, SpawnPointsBits1 = 0b11,
        });

        // Single also proves that the boot, recorded just before, does not count as new.
        Assert.Equal(lobster, Encyclopedia.GetAllFishEncyclopediaData().Single(entry => entry.IsNew).Id);
        Assert.True(Encyclopedia.TryGetFishUnlockedRarities(lobster, out var rarities));
        Assert.Equal([1, 3], rarities.Order());
        Assert.True(Encyclopedia.TryGetLureIds(lobster, out var lures));
        Assert.Equal([null, 2, 5], lures.Select(lure => lure?.Value));
        Assert.True(Encyclopedia.TryGetFishSpawnpointsIds(lobster, out var places));
        Assert.Equal([2], places);
        Assert.False(Encyclopedia.IsSecretHintUnlocked(lobster));
        // A fish without a record gives false, not an empty list.
        Assert.False(Encyclopedia.TryGetLureIds(Fish("cod").Id, out _));

        // Bits 1 and 2 together unlock the hint, which bits 0 and 1 did not.
        Encyclopedia.UpdateEncyclopediaParam(new() { FishableId = lobster.Value, SpawnPointsBits1 = 0b110 });
        Assert.True(Encyclopedia.IsSecretHintUnlocked(lobster));
    }

    [Fact]
    public void The_book_opens_at_the_new_fish_and_reading_it_is_remembered()
    {
        var news = Encyclopedia.GetAllFishEncyclopediaData().Single(entry => entry.IsNew);
        _ = island.Start(() => island.Get<IUiStackingService>().AskAsync(new FishingEncyclopediaDialog()));
        var book = island.Player.Wait<FishingEncyclopediaDialog>();

        var tab = island.Player.Wait<FishTabCellView>(cell => cell.Item.Id == news.Id);
        // The neighbouring tab is opened first and must show no details, so the details found
        // later can only come from the click on the new fish.
        island.Player.Click(island.Player.Wait<FishTabCellView>(cell => cell.Index == tab.Index + 1).Button);
        island.Player.RunFor(1);
        Assert.Null(book.Find<FishMainInfoContent>());

        island.Player.Click(tab.Button);
        island.Player.Until(() => !book.IsFishNew(news.Id));

        Assert.Contains(book.Find<FishMainInfoContent>()!.All<Label>(), label => label.Text.Text == "Lobster");
        // The client has already stopped calling the fish new; this asks the server whether it was
        // told as well.
        Assert.All(island.Ask(new FishingInfoRequest()).Encyclopedia, entry => Assert.True(entry.HasBeenSeen));
    }

    [Fact]
    public void A_fish_chosen_just_before_another_dialog_comes_up_is_shown_after_it()
    {
        _ = island.Start(() => island.Get<IUiStackingService>().AskAsync(new FishingEncyclopediaDialog()));
        island.Player.Click(
            island.Player.Wait<FishTabCellView>(cell => cell.Item.EncyclopediaParam is not null).Button);
        // Short on purpose, so that the other dialog comes up while the page of the chosen fish is
        // still on its way.
        island.Player.RunFor(.05);

        _ = island.Start(() => island.Get<IUiStackingService>().AskAsync(new FishingLureSelectionDialog()));
        island.Player.RunFor(1);
        island.Player.Press(Key.Escape);

        // No second click: the choice made before the interruption has to be enough.
        island.Player.Wait<FishMainInfoContent>();
    }

    [Theory]
    [InlineData("goldenSprat", "Keep fishing")]
    [InlineData("clownfish", "This one lives farther out")]
    public void A_fish_not_caught_yet_says_how_to_get_to_it(string fish, string says)
    {
        // Leaves the lobster as the only caught fish, so both fish of the theory are unknown to
        // the book whatever the sample holds.
        Encyclopedia.SetEncyclopediaData([new() { FishableId = Fish("lobster").Id.Value }]);
        _ = island.Start(() => island.Get<IUiStackingService>().AskAsync(new FishingEncyclopediaDialog()));

        island.Player.Click(island.Player.Wait<FishTabCellView>(cell => cell.Item.Id == Fish(fish).Id).Button);

        Assert.StartsWith(says, island.Player.Wait<FloatingText>().Text.Text);
    }

    static FishableType Fish(string name) => TestIsland.Design.Fishables[name];
}
