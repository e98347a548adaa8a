/*
 * Plays friendships with the island's residents, using a design in which favours are asked at the
 * residents' own places of work. The constructor waits until three residents are out, and the
 * tests then pick theirs from Figures, which builds a new dictionary at each access, so a kept one
 * is a picture of the moment before. Visit goes the player's way, through camera, indicator and
 * dialog; Give, OpenPresents and Choose need the dialog it opens. Greet calls the service directly
 * instead. Results are read through Of, which fetches the resident's present Friendship component.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.Friendships;
using Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Quests;

public sealed class FriendshipTests : IDisposable
{
    readonly TestIsland island = new(design: WithFavoursOnly());

    /// <summary>
    /// The tests take the first resident from Figures at once, which would throw on an empty
    /// dictionary, so the constructor lets the first three come out before any test body runs.
    /// </summary>
    public FriendshipTests() => island.Player.Until(() => Figures.Count == 3, what: "the first period");

    INpcService Npcs => island.Get<INpcService>();

    /// <summary>The slot of each resident who stands on the island as a friend.</summary>
    Dictionary<Id<NpcType>, int> Figures => Npcs.Npcs
        .Where(npc => npc.Get<NpcActiveOccupation>().ActiveOccupation.OccupationType == NpcOccupationType.Friendship)
        .Select(npc => npc.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity.GetValueOrDefault())
        .Where(figure => figure.Has<UsedWorldSlotId>())
        .ToDictionary(figure => figure.Get<Npc>().Id, figure => figure.Get<UsedWorldSlotId>().Value);

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_greeting_and_presents_raise_the_level_which_pays_talks_and_leads_to_a_favour()
    {
        var npc = Figures.Keys.First();
        var coins = island.Amount("coins");
        var dialog = Visit(npc);
        // Opening the dialog has already greeted the resident for 10 points, and the doughnuts add
        // 5, which makes 15.
        Give("doughnuts");
        Assert.Equal((1, 15, 1), (Of(npc).Level, Of(npc).Points, Of(npc).PresentsGiven));

        // The rose adds 10 points to the 15. At 25 the second level is reached, and as this was
        // the second present, no other can be given.
        Give("redRose");
        // The level-up screen and the talk that follows both wait for a click. Without these two
        // clicks the dialog would stay and the wait below would fail.
        island.Player.Click(island.Player.Wait<FriendshipLevelUpHandler>().Find<Button>()!);
        island.Player.Click(island.Player.Wait<Button>(button => button.Label.Text.Text == "Skip"));
        island.Player.Until(() => dialog.IsDestroyed);
        Assert.Equal((2, 25, false), (Of(npc).Level, Of(npc).Points, Of(npc).CanGivePresent));
        Assert.Equal(coins + 200, island.Amount("coins"));
        Assert.Equal(1, island.Get<IPlayerInventoryService>().GetAmount(TestIsland.Design.NpcPresents["redRose"].Item));

        // The level's favour takes the resident to another place, and the camera follows.
        var giver = Npcs.Find(npc)!.Value.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity!.Value;
        island.Player.Until(() => Vector3.Distance(
            island.Get<IGameCamera>().Position, giver.Get<WorldPosition>().Value) < 1, what: "the flight");
        Assert.True(giver.Has<QuestGiverCharacter>());
        // Figures lists only residents whose active occupation is a friendship, so one who has
        // become a quest giver drops out of it.
        Assert.DoesNotContain(npc, Figures.Keys);
    }

    [Fact]
    public void An_unwanted_present_stays_with_the_player_who_can_give_another()
    {
        var npc = Figures.Keys.First();
        var unwanted = TestIsland.Design.NpcPresents.First(present => !present.IsWantedBy(npc));
        island.Ask(new AddItemsCheatRequest { Item = { new ItemTransaction(unwanted.Item, 1).ToItemParam() } });
        // The amount is read after the gift of one, so there is surely a present to offer and the
        // comparison at the end shows whether it was taken.
        var held = island.Get<IPlayerInventoryService>().GetAmount(unwanted.Item);
        Visit(npc);
        OpenPresents();
        Choose(unwanted.Name);
        // Give opens the presents once more from the same dialog, which works only if the refusal
        // has led back to it.
        Give("doughnuts");

        Assert.Equal(held, island.Get<IPlayerInventoryService>().GetAmount(unwanted.Item));
        // 10 points for the greeting and 5 for the doughnuts: the refused present adds no points
        // and doesn't count as given.
        Assert.Equal((15, 1), (Of(npc).Points, Of(npc).PresentsGiven));
    }

    [Fact]
    public void A_click_beside_an_open_present_reaches_the_next_one_and_Escape_closes_only_that()
    {
        Visit(Figures.Keys.First());
        OpenPresents();
        Press("doughnuts");
        // The panel of the doughnuts is still open here. This click lands outside it and must both
        // replace it and open the rose's panel, whose name is checked next.
        Press("redRose");
        var panel = island.Player.Wait<NpcPresentContextPanel>();
        Assert.Contains("Red rose", panel.All<Localizer>().Select(text => text.Text.Text));

        var dialog = island.Player.Wait<NpcPresentInventoryDialog>();
        island.Player.Press(Key.Escape);
        // The first Escape takes away the panel while the dialog's task is still running. Only the
        // second one ends the dialog.
        Assert.Equal((false, false), (panel.Active, dialog.Ended.IsCompleted));
        island.Player.Press(Key.Escape);
        Assert.True(dialog.Ended.IsCompleted);
    }

    [Fact]
    public void A_level_that_is_due_is_reached_once_after_the_greeting_and_a_forced_close_leaves_taps_working()
    {
        var npc = Figures.Keys.First();
        // The points are granted before the visit, so the level is due at the moment the greeting
        // is made.
        island.Ask(new NpcFriendshipPointCheatRequest { NpcId = npc.Value, AdditionalPoints = 100 });
        var dialog = Visit(npc);
        island.Player.Wait<FriendshipLevelUpHandler>();
        island.Player.Press(Key.Escape);
        // Escape must not close the dialog while the level-up screen is up, so only the forced
        // close below ends it.
        Assert.False(dialog.Ended.IsCompleted);
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        island.Player.Until(() => dialog.IsDestroyed);

        // The points for the third level are there, but the player's level isn't.
        _ = island.Get<IFriendshipService>().ShowFriendshipDialogAsync(new(npc), Of(npc));
        island.Player.RunFor(2);
        // 100 granted points and 10 from the single greeting make 110. Opening the dialog again
        // must neither greet a second time nor raise the level past 2.
        Assert.Equal((2, 110), (Of(npc).Level, Of(npc).Points));
        Assert.False(island.Player.Wait<FriendshipDialogLayout>().GivePresent.Active);
        island.Player.Press(Key.Escape);

        // Visit returns only when a click on an indicator opens a dialog, so it fails if the
        // forced close left the island deaf to taps.
        Visit(Figures.Keys.First());
    }

    [Fact]
    public void Friends_of_the_highest_level_are_greeted_too()
    {
        // The level is set on the component directly, without a request. Figures.Keys comes from a
        // dictionary built for this loop, so changing the residents doesn't disturb the
        // enumeration.
        foreach (var friend in Figures.Keys)
            Npcs.Find(friend)!.Value.Set(Of(friend) with { Level = TestIsland.Design.Npcs[friend].MaxLevel });

        Assert.True(
            island.Get<IFriendshipService>().Interactions.IsGreetableFriendshipNpcAvailable(out var npc));
        Visit(npc);
        island.Player.Until(() => !Of(npc).GreetingIsAvailable);
    }

    [Fact]
    public void A_crate_that_comes_with_a_new_level_opens_even_if_its_screen_is_closed()
    {
        var npc = Figures.Keys.First();
        island.Ask(new NpcFriendshipPointCheatRequest { NpcId = npc.Value, AdditionalPoints = 100 });
        Visit(npc);
        island.Player.Wait<FriendshipLevelUpHandler>();
        island.Give(("flotsam", 1));
        // The crate has to wait behind the level-up screen: after a second it is still in the
        // inventory, and only the closing of the dialog lets it be opened.
        island.Player.RunFor(1);
        Assert.Equal(1, island.Amount("flotsam"));

        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        island.Player.Until(() => island.Amount("flotsam") == 0);
    }

    [Fact]
    public void Each_period_brings_other_residents_to_places_of_their_own_and_allows_another_greeting()
    {
        var npc = Figures.Keys.First();
        Greet(npc);
        for (var period = 0; period < 4; period++)
        {
            // This is a snapshot, because Figures builds a new dictionary at the next access. The
            // wait below compares the residents now out with those of the period before.
            var before = Figures.Keys;
            island.Player.Sleep(TimeSpan.FromSeconds(TestIsland.Design.Constants.FriendshipPeriodDuration));
            // Three have to be out and none of them may have been out in the period just ended.
            island.Player.Until(() => Figures.Count == 3 && !Figures.Keys.Intersect(before).Any());
            Assert.Distinct(Figures.Values);
        }

        // The resident may be away by now, so the lookup goes through Npcs and not Figures. The
        // points are still the 10 of the one greeting, while the greeting itself is on offer
        // again.
        Assert.Equal((10, true), (Of(npc).Points, Of(npc).GreetingIsAvailable));
    }

    [Fact]
    public void A_quest_takes_a_resident_over_and_another_comes_out_in_the_same_period()
    {
        var before = Figures;
        var taken = Npcs.Find(before.Keys.First())!.Value;
        var other = before.Keys.Last();
        // This resident stays out during the exchange. Its greeting is used up first, so that the
        // check below can show that the newcomer's arrival doesn't renew it.
        Greet(other);
        var work = TestIsland.Design.NpcOccupations["odileAtWork"];
        // The ticket stands for this one occupation and is needed to take it away again at the
        // end.
        var ticket = Npcs.AddOccupation(taken, NpcOccupationType.QuestGiver, work, "resident/odile");

        island.Player.Until(() => Figures.Count == 3 && Figures.Keys.Except(before.Keys).Any());
        var figure = taken.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity!.Value;
        Assert.Equal(work.WorldSlotId, figure.Get<UsedWorldSlotId>().Value);
        // The dictionaries are compared as pairs of resident and slot, so the two who remain must
        // also have kept their places.
        Assert.Equal(before.Skip(1), Figures.Intersect(before));
        Assert.False(Of(other).GreetingIsAvailable);

        Npcs.RemoveOccupation(taken, ticket);
        island.Player.Until(() => !figure.Exists);
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 2)]
    public void Whoever_comes_for_another_offers_a_greeting_only_if_the_player_has_not_met_that_one(
        bool wasMet, int greetings)
    {
        // Three residents are out. If the one taken away was not met, its replacement can be
        // greeted as well, which makes 3. If it was met, the replacement offers nothing and only
        // the other 2 remain.
        var taken = Figures.Keys.First();
        if (wasMet) Greet(taken);
        Npcs.AddOccupation(Npcs.Find(taken)!.Value, NpcOccupationType.QuestGiver,
            TestIsland.Design.NpcOccupations["odileAtWork"], "resident/odile");
        island.Player.Until(() => Figures.Count == 3 && !Figures.ContainsKey(taken));
        island.Player.RunFor(1);

        var free = Figures.Keys.Where(npc => Of(npc).GreetingIsAvailable).ToList();
        Assert.Equal(greetings, free.Count);
        // An offer has to hold in practice too: Greet must come to its end for each of these
        // residents.
        free.ForEach(Greet);
    }

    [Fact]
    public void A_refused_draw_is_tried_again_with_growing_pauses()
    {
        var stranger = new FriendshipPlace(new(99), 1);
        island.Get<IFriendshipService>().SpawnSpecificNpcs([stranger]);
        // The tries at 0, 3, 9 and 21 seconds lie 3, 6 and 12 apart. With the next pause doubled
        // again, a fifth would come at 45, so 30 seconds hold exactly four.
        island.Player.RunFor(30);

        // After 0, 3, 9 and 21 seconds.
        Assert.Equal(4, island.Errors.Count(error => error.Contains(nameof(StatusCode.InvalidNpcId))));
        // These errors were provoked on purpose and shouldn't be left on the island when it is
        // disposed.
        island.Errors.Clear();
    }

    /// <summary>The story would keep some of the residents busy. Here, every favour is asked in person.</summary>
    static DesignData WithFavoursOnly() => TestIsland.Design.StartingAt(6).With(
    [
        .. from quest in TestIsland.Design.Quests
           where quest.Requirements is { Friendship.Count: > 0 }
           let place = TestIsland.Design.NpcOccupations[$"{quest.Givers(TestIsland.Design).First().Name}AtWork"]
           select quest with { Occupation = place.Id },
    ]);

    /// <summary>
    /// The component is read anew at each call, so a result doesn't follow later changes. A
    /// resident that can't be found makes it throw.
    /// </summary>
    Friendship Of(Id<NpcType> npc) => Npcs.Find(npc)!.Value.Get<Friendship>();

    /// <summary>
    /// This skips camera and dialog and returns when the service's greeting has ended, so no dialog
    /// is left open for the test to close.
    /// </summary>
    void Greet(Id<NpcType> npc) =>
        island.Finish(island.Start(() => island.Get<IFriendshipService>().Interactions.TryGreetNpcAsync(npc)));

    /// <summary>Clicks the indicator over the resident.</summary>
    FriendshipDialog Visit(Id<NpcType> npc)
    {
        var sign = island.Get<Engine.Entities.World>().With<FriendshipDataViewManaged>();
        // The set is fetched once and its count asked until it reaches 3, one indicator for each
        // resident who is out. Only then is there one to pick by its NpcId.
        island.Player.Until(() => sign.Count == 3);
        var own = sign.Single(entity => entity.Get<FriendshipDataViewManaged>().NpcId == npc);
        island.Get<IGameCamera>().Place(own.Get<WorldPosition>().Value);
        // The indicator's bounds are read after this pause, when the camera has been placed and
        // the view has had time to follow.
        island.Player.RunFor(1);
        island.Player.ClickAt(((FriendshipIndicator)own.Get<FriendshipDataViewManaged>().View).WindowBounds.Center);
        return island.Player.Wait<FriendshipDialog>();
    }

    void Give(string present)
    {
        OpenPresents();
        Choose(present);
        // The resident's reaction waits for a click. Until it is gone, the dialog can't be used
        // for another present.
        island.Player.Click(island.Player.Wait<NpcPresentAppreciationHandler>());
    }

    void OpenPresents()
    {
        // The layout is asked twice, half a second apart: one that looks ready may become busy
        // again, for example with the greeting, and a click would then be lost.
        var layout = island.Player.Wait<FriendshipDialogLayout>(shown => shown.Main.Interactable);
        island.Player.RunFor(.5);
        island.Player.Until(() => layout.Main.Interactable && !layout.GivePresent.IsBusy);
        island.Player.Click(layout.GivePresent);
    }

    /// <summary>
    /// Choosing takes two steps: the cell opens a panel, and the panel's button offers the present.
    /// What the resident makes of it is left to the caller, since a refused present needs no click
    /// on a reaction.
    /// </summary>
    void Choose(string present)
    {
        Press(present);
        island.Player.Click(island.Player.Wait<NpcPresentContextPanel>().Find<Button>()!);
        island.Player.RunFor(.5);
    }
    void Press(string present)
    {
        // The cell is found by the present's design name. Its bounds are read after the pause, so
        // that a dialog still moving in doesn't shift it away from the click.
        var cell = island.Player.Wait<NpcPresentInventoryCellView>(shown => shown.Item.Present.Name == present);
        island.Player.RunFor(.5);
        island.Player.ClickAt(cell.WindowBounds.Center);
        island.Player.RunFor(.5);
    }
}
