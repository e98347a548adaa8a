/*
 * Checks which guild news a game accepts and what it makes of it. News that names another guild
 * must change nothing, a push without a guild id counts while the player has a guild, and a new
 * member list is compared with the one before. The constructor founds a guild on a fresh island,
 * so each test begins with the player as a member. Several tests change the server first and then
 * refresh, because the game learns of such a change by asking.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Guilds;

public sealed class GuildNewsTests : IDisposable
{
    readonly TestIsland island = new(sample: 7);
    readonly long guild;

    public GuildNewsTests() => guild = island.FoundGuild();

    IGuildService Guilds => island.Get<IGuildService>();

    IGuildMemberManagement Members => island.Get<IGuildMemberManagement>();

    /// <summary>
    /// Takes the first entry of the current list, so it has to be read before a test replaces that
    /// list.
    /// </summary>
    GuildMemberParam Self => Members.GetCurrentGuildMembers()[0];

    public void Dispose() => island.Dispose();

    [Fact]
    public void Late_pushes_of_another_guild_change_nothing()
    {
        // The clone keeps the values from before the news; without it a change made in place would
        // be compared with itself. The id guild + 1 merely has to differ from the player's own.
        var (other, news, before) = (guild + 1, island.Get<GuildNews>(), Guilds.CurrentGuild!.Clone());
        var funds = TestIsland.Item("guildFunds", 5);

        news.Take(new GuildMemberUpdateResponse { GuildMember = new() { GuildId = other, PlayerId = Self.PlayerId } });
        news.Take(new GuildMemberCountNotification { GuildId = other, MemberCount = 9 });
        var applicant = new GuildInvitationParam { Marked = true };
        news.Take(new GuildInvitationNotification { GuildId = other, Invitation = { applicant } });
        news.TakePushed(new() { GuildId = other });
        island.Get<GuildInventoryService>().Take(new GuildInventoryNotification { GuildId = other, Item = { funds } });

        Assert.Equal(before, Guilds.CurrentGuild);
        Assert.Equal(0, island.Get<IGuildInboxManagement>().GetMarkedInboxContentCount());
        Assert.Equal(0, island.Get<IGuildInventoryService>().GetAmount(TestIsland.Design.Resources["guildFunds"].Item));
    }

    [Fact]
    public void A_push_that_names_no_guild_counts_only_while_the_player_has_one()
    {
        var funds = TestIsland.Design.Resources["guildFunds"].Item;
        var push = new UpgradeGuildBuildingResponse { Item = { TestIsland.Item("guildFunds", 5) } };
        Assert.Equal(5, FundsAfterPush());

        island.Ask(new LeaveGuildRequest { GuildId = guild });
        island.Run(Guilds.GetGuildInfoAsync);
        Assert.Equal(0, FundsAfterPush());

        long FundsAfterPush()
        {
            island.Run(() =>
            {
                // Each push gets its own copy, so the second one does not depend on what the first
                // did to the message.
                island.Get<GameSetup>().ReceivePush(CommandCode.UpgradeGuildBuilding, push.Clone());
                return Task.CompletedTask;
            });
            return island.Get<IGuildInventoryService>().GetAmount(funds);
        }
    }

    [Fact]
    public void A_list_of_members_tells_of_each_who_differs_and_then_of_the_whole()
    {
        var self = Self;
        Members.SetCurrentMembers([self, Mate(101), Mate(102), Mate(103)]);
        List<long> told = [];
        island.Events.AddListener<GuildMemberUpdatedEvent>(sent => told.Add(sent.MemberPlayerId));

        // The same four members in reverse order, with the player as a copy, count as no change:
        // neither order nor object identity matters.
        Members.SetCurrentMembers([Mate(103), Mate(102), Mate(101), self.Clone()]);
        Assert.Empty(told);
        Members.SetCurrentMembers([Mate(104), Mate(102, level: 9), self]);
        // 104 is new, 102 rose from level 8 to 9, 103 and 101 are missing, and the unchanged
        // player is left out. The closing 0 stands for the whole list.
        Assert.Equal([104, 102, 103, 101, 0], told);
        Assert.Equal([self.PlayerId, 102, 104], Members.GetCurrentGuildMembers().Select(member => member.PlayerId));

        // A list without the player ends the membership, and 104 is not kept either.
        Members.SetCurrentMembers([Mate(104)]);
        Assert.False(Guilds.IsPlayerInGuild);
        Assert.Empty(Members.GetCurrentGuildMembers());

        static GuildMemberParam Mate(long id, int level = 8) => new() { PlayerId = id, Level = level };
    }

    [Fact]
    public void A_refresh_that_finds_no_membership_ends_the_guild()
    {
        island.Ask(new LeaveGuildRequest { GuildId = guild });
        // The request went past the guild service, so the game still believes in its guild until
        // the refresh.
        Assert.True(Guilds.IsPlayerInGuild);
        island.Run(Guilds.GetGuildInfoAsync);
        Assert.Null(Guilds.CurrentGuild);
        Assert.Empty(Members.GetCurrentGuildMembers());
    }
}
