/*
 * Plays casting, biting, reeling and the catch dialog from end to end, with a FishingTrip as the
 * simulated player at sea. A trip starts in casting mode; Hook brings a fish onto the line, and
 * Reel clicks at a given rate and tells whether the fish was landed. Tests then check the mode,
 * the fish's state, the message shown or the storage as the server reports it. Many finish with
 * AssertCanCastAgain, since a way out of a fight that leaves the line or the input stuck would
 * otherwise go unnoticed.
 */
using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Tournaments.Rewards;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Fishing.Territories;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class CastTests
{
    /// <summary>
    /// Either choice uses up one worm, but only Keep fills a storage slot, so the second argument
    /// is the expected growth of the storage.
    /// </summary>
    [Theory]
    [InlineData(CatchChoice.Keep, 1)]
    [InlineData(CatchChoice.Release, 0)]
    public void A_cast_ends_in_a_catch_that_costs_the_chosen_lure(CatchChoice choice, int kept)
    {
        using var trip = new FishingTrip();
        // Amounts are taken before the cast and compared as differences, so the test does not
        // depend on what the sample island owns.
        var (worms, stored) = (trip.Island.Amount("worm"), Stored(trip));
        trip.Player.Click(trip.Player.Wait<FishingLureSelectionButtonBehaviour>());
        var worm = TestIsland.Design.FishingLures["worm"].Id;
        trip.Player.Click(trip.Player.Wait<FishingLureSelectionCellView>(cell => cell.Item.LureBalancingId == worm));
        trip.Player.Click(trip.Player.Wait<FishingLureSelectionDialog>().Confirm);
        trip.Player.RunFor(1);

        trip.Hook();
        Assert.True(trip.Reel(clicksPerSecond: 3));
        var dialog = WaitForCatch(trip);
        trip.Player.RunFor(1);
        trip.Player.Click(choice == CatchChoice.Keep ? dialog.Keep : dialog.Release);
        trip.Player.RunFor(1);

        Assert.Equal((worms - 1, stored + kept), (trip.Island.Amount("worm"), Stored(trip)));
        // Stored asks the server, while this reads the client's own inventory; the two must agree
        // after the choice.
        Assert.Equal(stored + kept, trip.Fishing.FishingInventory.CurrentStoredAmount);
        AssertCanCastAgain(trip);
    }

    /// <summary>A giant notices a bobber from 4 away, and flees from one that lands within 1.6.</summary>
    [Theory]
    [InlineData(1.5f, -1)]
    [InlineData(1.5f, 1)]
    [InlineData(8.8f, -1)]
    [InlineData(8.8f, 1)]
    public void The_place_to_cast_is_where_a_shy_fish_notices_the_bobber(float fromShip, int facing)
    {
        using var trip = new FishingTrip();
        var place = FishingTrip.Ship + Vector3.UnitX * fromShip;
        // A quarter turn about the vertical axis, +90 degrees for facing 1 and -90 for -1. The
        // fish lies along X from the ship, so the two cases head in opposite directions on that
        // line.
        var giant = trip.AddFish(9, "deepGiant", place)
            .Set(new WorldRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, facing * MathF.PI / 2)));

        var cast = trip.Fishing.FindPlaceToCast([giant])!.Value;

        Assert.InRange(Vector3.Distance(cast, place), 1.6f, 4);
        // The right distance alone does not prove the place can be reached, so it is clicked and
        // the line has to go out.
        trip.ClickOn(cast);
        trip.Player.Until(() => trip.IsLineOut);
    }

    [Fact]
    public void The_keys_alone_cast_and_reel()
    {
        using var trip = new FishingTrip();
        // Escape leaves casting and the first Space returns to it. That Space must not cast as
        // well, which is why the line is expected to be in afterwards.
        trip.Player.Press(Key.Escape);
        trip.Player.Press(Key.Space);
        trip.Player.RunFor(.5);
        Assert.Equal((TidewoodFlag.Casting, false), (trip.Mode, trip.IsLineOut));

        trip.Player.Press(Key.Space);
        trip.WaitFor(FishState.Bite);
        // The first press strikes at the bite and the later ones reel, four per unit of time. The
        // limit of 100 keeps a fish that never comes in from hanging the test; WaitForCatch then
        // reports the failure.
        for (var press = 0; press < 100 && trip.Fish.Exists; press++)
        {
            trip.Player.Press(Key.Space);
            trip.Player.RunFor(.25);
        }

        WaitForCatch(trip);
    }

    [Fact]
    public void Clicks_reel_even_where_the_pointer_has_strayed_onto_the_interface()
    {
        using var trip = new FishingTrip();
        // The level display serves as a spot that belongs to the interface and not to the sea.
        var level = trip.Player.Wait<LevelDisplay>().WindowBounds;
        trip.Hook();

        for (var click = 0; click < 40 && trip.Mode == TidewoodFlag.Reeling; click++)
        {
            trip.Player.ClickAt(level.Center);
            trip.Player.RunFor(.25);
        }

        WaitForCatch(trip);
    }

    [Fact]
    public void A_catch_whose_dialog_is_closed_by_force_is_offered_again()
    {
        using var trip = new FishingTrip();
        var stored = Stored(trip);
        trip.Hook();
        trip.Reel(clicksPerSecond: 3);
        WaitForCatch(trip);

        // Closing by force ends the dialog with neither Keep nor Release chosen. Leaving casting
        // with Escape and entering it again with Space has to bring the same offer back.
        trip.Island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        trip.Player.RunFor(1);
        trip.Player.Press(Key.Escape);
        trip.Player.Press(Key.Space);
        trip.Player.Click(WaitForCatch(trip).Keep);
        trip.Player.RunFor(1);

        // Exactly one more: the catch was neither lost with the first dialog nor stored twice.
        Assert.Equal(stored + 1, Stored(trip));
    }

    [Fact]
    public void Whoever_signs_in_elsewhere_finds_the_rod_out_and_the_catch_on_the_hook()
    {
        using var trip = new FishingTrip();
        trip.Hook();
        trip.Reel(clicksPerSecond: 3);
        WaitForCatch(trip);

        var secrets = trip.Island.Options.Secrets;
        // A second island signs in with the same secrets, and the first answers the resulting
        // dialog while that guest is still there. The guest is disposed at the end of this
        // statement, before the first island connects again.
        using (new TestIsland(guestOf: trip.Island, configure: options => options with { Secrets = secrets }))
            trip.Player.Click(trip.Player.Wait<LoginDetectedDialog>(view => view.Interactable).All<Button>().Last());
        trip.Island.Connect();

        // The offer has to come back after the new connection, without another fight.
        var dialog = WaitForCatch(trip);
        trip.Player.RunFor(1);
        trip.Player.Click(dialog.Keep);
        AssertCanCastAgain(trip);
    }

    [Fact]
    public void A_catch_that_the_server_refuses_is_told_and_the_sea_is_asked_for_anew()
    {
        using var trip = new FishingTrip();
        // Replaced before the fish is hooked, so the whole fight runs as usual and only the
        // server's answer to the catch differs.
        trip.Fish.Set(new FishServerId(-1));
        trip.Hook();
        trip.Reel(clicksPerSecond: 3);

        // Both have to hold at the same moment: the player has been told, and a new list with fish
        // in it has arrived.
        trip.Player.Until(() => trip.Text == "It slipped off the hook" && trip.Fishing.FishingSlots.Current.Count > 0);
        AssertCanCastAgain(trip);
    }

    /// <summary>
    /// Pairs a way of losing the fish with the reason its state must carry and the message shown. A
    /// null text means that the message is not checked.
    /// </summary>
    [Theory]
    [InlineData("early", FishSubState.ReeledTooEarly, "Too early: wait for the bite")]
    [InlineData("late", FishSubState.ReeledTooLate, "Too slow!")]
    [InlineData("idle", FishSubState.FishEscaped, "It got away! Click faster")]
    [InlineData("dialog", FishSubState.ReelingCanceled, null)]
    [InlineData("escape", FishSubState.ReelingCanceled, null)]
    public void Every_way_out_brings_the_line_back(string way, FishSubState reason, string? text)
    {
        using var trip = new FishingTrip();
        // The first two ways need a fish that is not hooked yet. "early" then clicks during the
        // nibble, while "late" does nothing and lets the bite pass. "idle" hooks the fish and
        // never reels.
        if (way is "early" or "late") trip.ClickOn(FishingTrip.Aim);
        else trip.Hook();
        if (way == "early")
        {
            trip.WaitFor(FishState.Nibble);
            trip.ClickOn(FishingTrip.Aim);
        }
        if (way == "escape") trip.Player.Press(Key.Escape);
        if (way == "dialog")
            _ = trip.Island.Start(() => trip.Island.Get<IUiStackingService>().AskAsync(new FishingInventoryDialog()));

        trip.WaitFor(FishState.Flee);

        Assert.Equal(reason, trip.State.SubState);
        if (text is not null) Assert.Equal(text, trip.Text);
        trip.Player.RunFor(.1);
        // Escape leaves casting altogether; the other ways keep the player in it, even with the
        // inventory dialog open.
        Assert.Equal(way == "escape" ? TidewoodFlag.Fishing : TidewoodFlag.Casting, trip.Mode);
        // A fish that flees must still be visible, with no reason left to hide it.
        Assert.Equal(DisabledType.None, trip.Fish.Get<DisabledByType>().Value);

        // Casting has to be possible before the last check: Escape closes the inventory dialog,
        // and Space goes back into casting mode.
        if (way is "dialog" or "escape") trip.Player.Press(way == "dialog" ? Key.Escape : Key.Space);
        AssertCanCastAgain(trip);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fish_waits_for_whoever_loses_the_connection(bool isHooked)
    {
        using var trip = new FishingTrip("deepGiant");
        trip.ClickOn(FishingTrip.Aim);
        trip.WaitFor(FishState.Bite);
        if (isHooked) trip.ClickOn(FishingTrip.Aim);
        // Shut before it is cut, so that the client cannot simply connect again.
        trip.Island.Wire.IsOpen = false;
        trip.Island.Wire.Cut();
        trip.Player.RunFor(20);
        // With a connection, an unanswered bite or an idle fight ends in Flee, as the "late" and
        // "idle" cases above show. Here 20 must pass without any change, hooked or not.
        Assert.Equal(FishState.Bite, trip.State.CurrentState);
    }

    [Fact]
    public void Nothing_calls_the_player_away_from_a_fight()
    {
        using var trip = new FishingTrip();
        trip.Hook();

        Assert.Equal(TidewoodFlag.Reeling, trip.Mode);
        Assert.False(trip.Island.Get<IPlayerActivity>().IsFree);
    }

    [Fact]
    public void A_tournaments_gift_that_comes_during_a_fight_waits_until_the_player_is_ashore()
    {
        using var trip = new FishingTrip();
        trip.Hook();

        // Sent through the server in the middle of the fight, so the client learns of the gift at
        // the worst moment.
        trip.Island.Ask(new SendInboxMessageCheatRequest
        {
            MessageType = InboxMessageType.GuildEventThresholdMessage,
            BodyProtoMessage = new InboxMessageGuildEventThresholdBodyParam { EventId = 1 }.ToByteString(),
            AttachmentItem = { TestIsland.Item("gems", 1) },
        });

        Assert.True(trip.Reel(clicksPerSecond: 3));
        WaitForCatch(trip).Complete(CatchChoice.Keep);
        trip.Player.RunFor(1);
        // The end of the fight alone must not take the player out of casting; the gift's dialog is
        // awaited only after StopFishing.
        Assert.Equal(TidewoodFlag.Casting, trip.Mode);
        trip.Fishing.StopFishing();
        trip.Player.Wait<TournamentThresholdRewardDialog>();
    }

    [Fact]
    public void A_double_click_on_sailing_on_does_not_go_ashore()
    {
        using var trip = new FishingTrip();

        trip.Player.DoubleClickAt(trip.Player.Wait<StopCastingButton>().WindowBounds.Center);
        trip.Player.RunFor(1);

        // The first click leaves casting and the second lands where the button was. If it reached
        // a button for going ashore, the mode would be None.
        Assert.Equal(TidewoodFlag.Fishing, trip.Mode);
    }

    [Fact]
    public void Going_ashore_while_winding_up_casts_nothing_and_gives_the_island_back()
    {
        using var trip = new FishingTrip();
        trip.ClickOn(FishingTrip.Aim);
        // The click has begun a cast that is still winding up. The first Escape leaves casting and
        // the second leaves fishing, so the cast has to be dropped on the way.
        trip.Player.Press(Key.Escape);
        trip.Player.Press(Key.Escape);
        trip.Player.RunFor(.4);

        Assert.Equal((TidewoodFlag.None, false), (trip.Mode, trip.IsLineOut));
        // Fishing takes over the camera and the touch control of it; both have to be handed back
        // even on this hasty exit.
        Assert.False(trip.Island.Get<IGameCamera>().IsFollowing);
        Assert.True(trip.Island.Get<IInputService>().IsInputActionEnabled(IslandInput.MoveCameraByTouch));
    }

    [Theory]
    [InlineData(4, 1, true)]
    [InlineData(2, 5, false)]
    public void A_boat_that_touches_a_rock_casts_past_it(float x, float z, bool isFree)
    {
        using var trip = new FishingTrip();
        // The rock lies 1.9 from the ship along Z. A line to (4, 1) never gets beyond Z 1 and
        // passes beside it, while a line to (2, 5) is at X 0.76 when it reaches Z 1.9 and runs
        // into it.
        var place = FishingTrip.Ship + new Vector3(0, 0, 1.9f);
        var rock = trip.Player.Ui.Stage.Root.Add(new SceneObject { Position = place });
        rock.Add(new HullObstacle(2, 2) { Layer = SeaObstacles.ObstacleLayer });

        trip.ClickOn(FishingTrip.Ship + new Vector3(x, 0, z));
        trip.Player.RunFor(.6);

        Assert.Equal(isFree, trip.IsLineOut);
    }

    [Fact]
    public void A_cast_that_cannot_be_made_says_why()
    {
        using var trip = new FishingTrip();
        AssertRefused(new(2, 0, 0), "Too close to the boat: cast further, or sail back");
        AssertRefused(new(0, 0, -10), "Too far: cast inside the circle");

        // The ship is put 8 short of the island along X, so the cast of 8 along X below is aimed
        // at the island's own position.
        var fishersIsland = TestIsland.Design.WorldSlots["fishingIsland"].Position;
        trip.World.FishingShip.Set(new WorldPosition(FishingTrip.Ship with
        {
            X = (float)fishersIsland[0] - 8, Z = (float)fishersIsland[2],
        }));
        AssertRefused(new(8, 0, 0), "Something is in the way");

        // An offset of 2 was refused above as too close. Now the same offset must name the lure
        // instead, so the check of the lure comes before that of the distance.
        trip.World.With<CurrentFishingCost>().First?.Set(new CurrentFishingCost(new(5)));
        AssertRefused(new(2, 0, 0), "You are out of this lure");

        // Offsets count from where the ship is now, not from FishingTrip.Ship, because the ship is
        // moved halfway through. The message and the line are compared together, so a cast that
        // warns but still goes out fails too.
        void AssertRefused(Vector3 fromShip, string text)
        {
            trip.Player.RunFor(3);
            trip.ClickOn(trip.World.FishingShip.Place + fromShip);
            trip.Player.RunFor(.6);
            Assert.Equal((text, false), (trip.Text, trip.IsLineOut));
        }
    }

    /// <summary>
    /// The rate of 2.5 lands the medium fish but loses the giant, and 6 lands the giant: the
    /// outcome depends on the size and the rate together.
    /// </summary>
    [Theory]
    [InlineData("harbourSmall", 1.5, true)]
    [InlineData("harbourMedium", 2.5, true)]
    [InlineData("deepGiant", 2.5, false)]
    [InlineData("deepGiant", 6, true)]
    public void A_big_fish_needs_faster_reeling(string shadow, double clicksPerSecond, bool isLanded)
    {
        using var trip = new FishingTrip(shadow);
        trip.Hook();

        Assert.Equal(isLanded, trip.Reel(clicksPerSecond));
        Assert.Equal(TidewoodFlag.Casting, trip.Mode);
    }

    [Fact]
    public void Somebody_who_still_reels_can_read_that_the_fish_is_gone()
    {
        using var trip = new FishingTrip("deepGiant");
        trip.Hook();
        Assert.False(trip.Reel(clicksPerSecond: 2.5));

        // Two clicks too many, as from a player who has not yet noticed the loss. They must not
        // replace the message with another.
        for (var click = 0; click < 2; click++)
        {
            trip.ClickOn(FishingTrip.Aim);
            trip.Player.RunFor(.2);
        }

        Assert.Equal("It got away! Click faster", trip.Text);
    }

    [Fact]
    public void Signs_on_the_island_make_way_for_the_hint_how_to_cast()
    {
        using var trip = new FishingTrip();
        var hint = trip.Player.Wait<FishingControls>().Find<Panel>()!.WindowBounds;
        // Half the hint's height below its lower edge, taken back to the ground, so that a sign
        // hung there at almost no height would reach into the hint.
        var below = trip.Island.Get<WorldCamera>().GroundAt(new(hint.Center.X, hint.Bottom + hint.Height / 2))!.Value;
        var sign = new ReadySign("star");
        trip.World.Create().Set(new WorldPosition(below)).HangSign(sign, height: .01f);
        trip.Player.RunFor(.1);
        // A hidden sign would not overlap either, so it must still be active for the next check to
        // mean that it moved aside.
        Assert.True(sign.Active);
        Assert.False(sign.WindowBounds.Overlaps(hint));
    }

    /// <summary>
    /// Counts on the server, not in the client's inventory; a slot with FishableId 0 is empty.
    /// </summary>
    static int Stored(FishingTrip trip) =>
        trip.Island.Ask(new FishingInfoRequest()).FishingStorage.Count(slot => slot.FishableId != 0);

    static FishingCatchDialog WaitForCatch(FishingTrip trip)
    {
        // A treasure may come up before the fish. Its dialog is dismissed with Escape, and the
        // dialog for the fish is awaited in both cases.
        if (trip.Player.Wait<View>(view => view is FishingCatchDialog or FishingTreasureCatchDialog)
            is FishingTreasureCatchDialog) trip.Player.Press(Key.Escape);
        return trip.Player.Wait<FishingCatchDialog>();
    }

    /// <summary>
    /// Needs casting mode, or the click on the sea would not cast. The line must be seen to be in
    /// first, since one left out from before would make the last check pass without a new cast.
    /// </summary>
    static void AssertCanCastAgain(FishingTrip trip)
    {
        trip.Player.RunFor(2);
        Assert.False(trip.IsLineOut);
        trip.ClickOn(FishingTrip.Aim);
        trip.Player.RunFor(.6);
        Assert.True(trip.IsLineOut);
    }
}
