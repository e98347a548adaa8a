/*
 * Plays tournaments through the client's own screens against a test server, then checks the
 * ranking list and the reward bar by themselves. Cheat requests create an event, add points, send
 * letters or end the event by setting its duration to zero. What follows reaches the player as
 * inbox letters, which open dialogs, pay out their items and move the league. The helpers at the
 * end begin an event, tap a building, press Escape until a dialog comes, and send or list letters.
 * Each test builds its own island, so no state passes between them.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Events.Tournaments.Rewards;
using Kestrel.Tidewood.Game.Events.Tournaments.Ui;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tests.Guilds;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Events;

public sealed class TournamentTests
{
    [Fact]
    public void A_tournament_from_the_first_point_to_promotion()
    {
        using var island = new TestIsland(sample: 10, neighbours: true);
        var (player, run) = (island.Player, Begin(island, TournamentType.Player));
        var coins = island.Amount("coins");

        // The refused ranking request must end in a floating text and a closed dialog, and the
        // second tap must work as if nothing had happened.
        island.Wire.RefuseNextCommand(CommandCode.EventRankingInfo, StatusCode.CommandFailed);
        Tap<PlayerTournamentBuildingTag>(island);
        player.Wait<FloatingText>();
        player.Until(() => player.Find<TournamentDialog>() is null);

        Tap<PlayerTournamentBuildingTag>(island);
        player.Wait<TournamentRankingGroupUnlockInfoWidget>();

        island.Ask(new AddPlayerTournamentPointsCheatRequest { EventId = run, Points = 60 });
        player.RunFor(2);
        Assert.Null(player.Find<TournamentThresholdRewardDialog>()); // It would take the next click from the player.
        // The reward dialog waits behind the open standings, so closing them is what brings it up.
        player.Press(Key.Escape);
        player.Wait<TournamentThresholdRewardDialog>();
        // Coins are compared before and after the click, because the threshold's 200 are paid on
        // collecting and not when the dialog appears.
        Assert.Equal(coins, island.Amount("coins"));
        player.Click(player.Ui.FindControl("celebration.collect")!);
        player.Until(() => Letters(island, InboxMessageType.PlayerEventThresholdMessage) is []);
        Assert.Equal(coins + 200, island.Amount("coins"));

        Tap<PlayerTournamentBuildingTag>(island);
        player.Wait<TournamentRankingEntry>(line => line.Item is { IsForOwnPlayer: true, Rank: 1, Points: 60 });
        var standings = player.Wait<TournamentDialog>();
        // Read before the event ends, since the 15 gems are already paid when the celebration
        // appears.
        var gems = island.Amount("gems");
        island.Ask(new UpdateEventCheatRequest { EventId = run, Duration = 0 });
        player.Wait<RewardCelebrationStepDialog>();
        Assert.Equal(gems + 15, island.Amount("gems"));
        Assert.Equal(2, island.Get<IPlayerService>().PlayerLeague.Current);

        EscapeUntil<LeagueChangeDialog>(island);
        // Unlike the threshold letter, which goes once its reward is collected, the result letter
        // is still there when the league dialog opens.
        Assert.Single(Letters(island, InboxMessageType.PlayerEventCompletedMessage));
        Assert.True(standings.Ended.IsCompleted);
    }

    [Fact]
    public void The_guilds_pavilion_opens_for_members_past_probation_while_a_tournament_runs()
    {
        using var island = new TestIsland(sample: 10);
        island.FoundGuild();
        Tap<GuildTournamentBuildingTag>(island);
        island.Player.Wait<FloatingText>();

        var run = Begin(island, TournamentType.Guild);
        var guild = island.Get<IGuildService>();
        // Probation is set to end 30 seconds from now on the game's clock; the tap about six
        // seconds later must therefore open nothing.
        island.Get<IGuildMemberManagement>()
            .SetPlayerProbationTimeEnd(island.Get<ITimeService>().CurrentUtcTimestampInt + 30);
        island.Player.RunFor(5);
        Tap<GuildTournamentBuildingTag>(island);
        Assert.Null(island.Player.Find<TournamentDialog>());

        island.Ask(new AddGuildProjectTournamentPointsCheatRequest { EventId = run, Points = 50 });
        island.Player.Wait<TournamentThresholdRewardDialog>().Complete(true);
        // Thirty more seconds outlast whatever is left of the probation, so the same tap now opens
        // the standings.
        island.Player.RunFor(30);
        Tap<GuildTournamentBuildingTag>(island);
        island.Player.Wait<TournamentRankingEntry>(line => line.Item is { IsForOwnPlayer: true, Name: "Salty Gulls" });

        island.Ask(new UpdateEventCheatRequest { EventId = run, Duration = 0 });
        island.Player.Wait<RewardCelebrationStepDialog>();
        EscapeUntil<LeagueChangeDialog>(island);
        Assert.Equal(2, guild.CurrentGuildLeague);
    }

    [Fact]
    public void Standings_and_guilds_can_be_closed_while_the_server_is_silent()
    {
        using var island = new TestIsland(sample: 10);
        // The event has to exist before the wire goes silent, because Begin needs the server's
        // answer for its id.
        Begin(island, TournamentType.Player);
        island.Wire.IsSilent = true;
        // Answers no longer come, so the player's frames must not depend on outside work being
        // finished.
        island.Player.WaitsForOutsideWork = false;

        Tap<PlayerTournamentBuildingTag>(island);
        Close<TournamentDialog>();
        // Posted to the game's loop with its task dropped, as awaiting a request to a silent
        // server would hold up the test.
        island.Loop.Post(() => _ = island.Get<IGuildService>().OpenGuildProfileAsync(1));
        Close<GuildProfileDialog>();

        // Waits for the view, gives it half a second to settle, and requires a single Escape to
        // remove it within another half second.
        void Close<T>() where T : View
        {
            island.Player.Wait<T>();
            island.Player.RunFor(.5);
            island.Player.Press(Key.Escape);
            island.Player.RunFor(.5);
            Assert.Null(island.Player.Find<T>());
        }
    }

    [Fact]
    public void Of_two_results_the_newest_decides_the_league()
    {
        using var island = new TestIsland(sample: 10);
        // The result with the later end time is sent first, so a client that simply took the last
        // letter to arrive would end in league 3.
        foreach (var (league, end) in (ReadOnlySpan<(int, int)>)[(4, 2000), (3, 1000)])
            Send(island, InboxMessageType.PlayerEventCompletedMessage,
                new InboxMessagePlayerEventCompletedBodyParam { PlayerLeagueLevel = league, EventEndTime = end });
        island.Player.RunFor(1);

        Assert.Equal(4, island.Get<IPlayerService>().PlayerLeague.Current);
    }

    [Fact]
    public void A_guilds_gifts_come_in_one_dialog_for_each_tournament_also_beside_a_broken_letter()
    {
        using var island = new TestIsland(sample: 10);
        const InboxMessageType Gift = InboxMessageType.GuildEventThresholdMessage;
        var gems = island.Amount("gems");
        // A lone byte of 255 announces a following byte that isn't there, so protobuf can't parse
        // this body. The error is awaited first, which proves that the broken letter was handled
        // before the good ones arrive.
        island.Ask(new SendInboxMessageCheatRequest
        {
            MessageType = Gift, BodyProtoMessage = ByteString.CopyFrom(255),
            AttachmentItem = { TestIsland.Item("coins", 1) },
        });
        island.Player.Until(() => !island.Errors.IsEmpty);

        // The others come while the first one's dialog is open.
        foreach (var (run, amount) in (ReadOnlySpan<(int, int)>)[(1, 1000), (1, 1), (2, 10), (1, 100)])
        {
            Send(island, Gift, new InboxMessageGuildEventThresholdBodyParam { EventId = run },
                TestIsland.Item("gems", amount));
            island.Player.Wait<TournamentThresholdRewardDialog>();
        }

        // The first dialog pays only the letter it was opened with. The two that came meanwhile
        // for tournament 1 share the second dialog, although a letter of tournament 2 lies between
        // them, and that one gets the third. The last letter left is the broken one.
        foreach (var (left, paid) in (ReadOnlySpan<(int, int)>)[(4, 1000), (2, 1101), (1, 1111)])
        {
            // A completed dialog may still be found for a while, so the condition skips it and
            // waits for its successor.
            island.Player.Wait<TournamentThresholdRewardDialog>(dialog => !dialog.Ended.IsCompleted).Complete(true);
            island.Player.Until(() => Letters(island, Gift).Count == left);
            Assert.Equal(gems + paid, island.Amount("gems"));
        }
        island.Errors.Clear(); // The broken letter is tried with each of them.
    }

    [Fact]
    public void Prizes_head_their_places_and_the_zones_are_marked()
    {
        using var island = new TestIsland();
        var lines = Enumerable.Range(1, 15).Select(rank => new RankingParam { Rank = rank, Id = -rank });
        var factory = new TournamentRankingDataFactory(island.Player.Ui.Stage.Tools);

        // Draws the list as text: a bar for each prize heading, and for each player a sign picked
        // by the number of the promotion type, 0 for staying, 1 for rising and 2 for falling.
        string Shown(int count) => string.Concat(factory
            .GetTournamentRankingEntryData(lines.Take(count), TournamentType.Player, 2, true)
            .Select(line => line.IsRewardGroupEntry ? '|' : "=+-"[(int)line.PromotionType]));

        // The headings stand before ranks 1, 2, 4, 7 and 11; ranks 1 to 5 rise, 14 and 15 fall.
        // With four players the headings for 7 and 11 still appear, with nobody under them.
        Assert.Equal("|+|++|++=|====|===--", Shown(15));
        Assert.Equal("|+|++|+||", Shown(4));
    }

    [Fact]
    public void The_bar_fills_from_marker_to_marker()
    {
        using var island = new TestIsland();
        var bar = island.Player.Ui[UiStackingCategory.Dialog].Add(new ThresholdRewardWidget());
        TournamentThreshold[] steps =
            [.. Enumerable.Range(1, 5).Select(i => new TournamentThreshold { TournamentPointsRequired = 100 * i })];

        // Each marker takes a fifth of the bar, even when there is only one: 150 points give (1 +
        // .5) / 5 = .3, and 50 points towards a single marker give .5 / 5 = .1. One widget serves
        // all cases, so the count of children also shows that SetRewards replaces the earlier
        // markers.
        foreach (var (count, points, share) in (ReadOnlySpan<(int, int, float)>)
            [(5, 0, 0), (5, 100, .2f), (5, 150, .3f), (5, 450, .9f), (5, 500, 1), (1, 50, .1f)])
        {
            bar.SetRewards(steps[..count], points);
            Assert.Equal(share, bar.Share, precision: 4);
            Assert.Equal(count, bar.Children.OfType<ThresholdReward>().Count());
        }
    }

    /// <summary>
    /// The hour is long enough that an event ends only when a test sets its duration to zero.
    /// </summary>
    static int Begin(TestIsland island, Id<TournamentType> series) =>
        island.Ask(new CreateEventCheatRequest { BalancingId = series.Value, Duration = 3600 }).Event.EventId;

    static void Tap<TTag>(TestIsland island) where TTag : struct
    {
        // A second of frames lets earlier changes reach the world before its building is looked
        // up; First throws if no entity has the tag.
        island.Player.RunFor(1);
        island.LookAndTap(island.Get<Engine.Entities.World>().With<TTag>().First());
    }

    static void EscapeUntil<T>(TestIsland island) where T : class
    {
        // Looks before each press, so the awaited dialog itself isn't closed. It gives up after 30
        // presses, about 15 seconds of game time.
        for (var presses = 0; island.Player.Find<T>() is null; presses++)
        {
            Assert.True(presses < 30, $"No {typeof(T).Name} came.");
            island.Player.Press(Key.Escape);
            island.Player.RunFor(.5);
        }
    }

    /// <summary>
    /// The body travels as bytes inside the request, so any message type fits, and without items
    /// the letter has no attachment.
    /// </summary>
    static void Send(TestIsland island, InboxMessageType type, IMessage body, params ItemParam[] items) =>
        island.Ask(new SendInboxMessageCheatRequest
        {
            MessageType = type, BodyProtoMessage = body.ToByteString(), AttachmentItem = { items },
        });

    static IReadOnlyList<InboxMessageTitleParam> Letters(TestIsland island, InboxMessageType type) =>
        island.Get<IInboxService>().GetInboxMessageTitles(title => title.MessageType == type);
}
