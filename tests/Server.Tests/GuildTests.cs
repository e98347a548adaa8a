using Google.Protobuf;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using static Kestrel.Tidewood.Protocol.GuildRoleType;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.GuildDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class GuildTests
{
    static readonly JoinGuildRequest Join = new() { GuildId = 1 };
    static readonly LeaveGuildRequest Leave = new() { GuildId = 1 };

    [Theory]
    [InlineData(Member, "")]
    [InlineData(Deputy, "see inbox, invite, revoke, accept, kick member")]
    [InlineData(CoLeader, "see inbox, invite, revoke, accept, kick member, "
        + "settings, promote member, demote deputy, kick deputy")]
    [InlineData(Leader, "see inbox, invite, revoke, accept, kick member, settings, promote member, demote deputy, "
        + "kick deputy, promote deputy, promote co-leader, demote co-leader, kick co-leader")]
    public async Task Each_role_has_its_rights_and_no_others(GuildRoleType role, string expected)
    {
        (string Name, GuildRoleType Other, IMessage Request)[] attempts =
        [
            ("see inbox", Member, new GuildInvitationInfoRequest()), ("invite", Member, Invite(3)),
            ("revoke", Member, Answer(4, GuildAnswer.GuildRevoke)),
            ("accept", Member, Answer(5, GuildAnswer.GuildInvite)),
            ("kick member", Member, Assign(2, Outsider)), ("settings", Member, Settings()),
            ("promote member", Member, Assign(2, Deputy)), ("demote deputy", Deputy, Assign(2, Member)),
            ("kick deputy", Deputy, Assign(2, Outsider)), ("promote deputy", Deputy, Assign(2, CoLeader)),
            ("promote co-leader", CoLeader, Assign(2, Leader)), ("demote co-leader", CoLeader, Assign(2, Deputy)),
            ("kick co-leader", CoLeader, Assign(2, Outsider)),
            ("demote leader", Leader, Assign(2, CoLeader)), ("kick leader", Leader, Assign(2, Outsider)),
        ];
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(5);
        await server.FoundGuild(1, 2);
        await clients[0].Succeed(Settings(GuildJoinPolicyType.Application));
        await clients[0].Succeed(Invite(4));
        await clients[4].Succeed(new GuildApplicationRequest { GuildId = 1 });
        await server.SetRole(1, role);

        List<string> allowed = [];
        foreach (var (name, other, request) in attempts)
        {
            await server.SetRole(2, other);
            var status = await TryAndUndo(server, request);
            if (status == Ok) allowed.Add(name);
            else Assert.Equal((name, GuildMemberNotAuthorized), (name, status));
        }
        Assert.Equal(expected, string.Join(", ", allowed));
    }

    [Fact]
    public async Task A_name_is_judged_without_being_taken_and_strangers_read_no_notice()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(2);
        foreach (var client in clients)
            await client.Succeed(new CreateGuildCheckRequest { Name = "Gulls", Language = "en" });
        await clients[0].Succeed(new CreateGuildRequest { Name = "Gulls", Language = "en" });
        await clients[0].Succeed(new UpdateGuildRequest(Settings(minLevel: 2)) { InternalNotice = "Meet at dawn" });

        var seen = await clients[1].Ask(new GuildPublicInfoRequest { GuildId = 1 });
        Assert.Equal(("Gulls", 2, 1), (seen.Guild.Name, seen.Guild.MinJoinLevel, seen.Guild.MemberCount));
        Assert.Equal(Leader, Assert.Single(seen.GuildMember).Role);
        Assert.DoesNotContain("dawn", seen.ToString());
        foreach (var (name, status) in new[] { ("gulls", NameInUse), ("Odile", NameBlocked) })
        {
            var check = new CreateGuildCheckRequest { Name = name, Language = "en" };
            Assert.Equal(status, await clients[1].Refuse(check));
        }
    }

    [Fact]
    public async Task Of_twenty_who_race_for_the_last_place_one_gets_it()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(Places - 1 + 20);
        await server.FoundGuild([.. Enumerable.Range(1, Places - 1).Select(id => (long)id)]);

        var answers = await Task.WhenAll(clients.Skip(Places - 1).Select(client => client.Refuse(Join)));

        Assert.Equal([Ok, .. Enumerable.Repeat(GuildMemberLimitReached, 19)], answers.Order());
        var guild = await clients[0].Ask(new GuildInfoRequest());
        Assert.Equal((Places, Places), (guild.Guild.MemberCount, guild.GuildMember.Count));
    }

    [Fact]
    public async Task Members_hear_who_comes_and_goes_and_the_bonuses_go_with_the_membership()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(4);
        await server.FoundGuild(1, 2);
        await server.FoundGuild(3);
        var (witness, mover) = (clients[1], clients[3]);

        Assert.Equal([3], (await clients[3].Ask(Join)).AddedBuffId);
        Assert.Equal(["3 members", "ANewPlayerJoined 4"], await Heard(witness));
        await Heard(mover);

        var moved = await clients[3].Ask(new JoinGuildRequest { GuildId = 2 });
        Assert.Equal([3], moved.AddedBuffId);
        Assert.Single(moved.GuildBuilding);
        Assert.Equal(["4 is Outsider", "2 members", "APlayerLeft 4"], await Heard(witness));
        Assert.Equal(["4 is Member, loses 3", "ANewPlayerJoined 4"], await Heard(mover));

        await clients[2].Succeed(Assign(4, Outsider, guild: 2));
        Assert.Equal(["4 is Outsider, loses 3"], await Heard(mover));
        Assert.Empty((await clients[3].Ask(new PlayerGameStateRequest())).GuildMember);
    }

    [Fact]
    public async Task The_lead_passes_on_until_the_last_member_closes_the_guild()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(4);
        await server.FoundGuild(1, 2, 3, 4);
        await server.SetRole(2, Deputy);
        await server.SetRole(3, CoLeader);

        Assert.Equal(GuildRoleAlreadyAssigned, await clients[0].Refuse(Assign(2, CoLeader)));
        await clients[0].Succeed(Assign(3, Leader));
        Assert.Equal([CoLeader, Deputy, Leader, Member], await Roles(clients[3]));
        await clients[2].Succeed(Leave);
        Assert.Equal([Leader, Deputy, Member], await Roles(clients[3]));
        await clients[0].Succeed(new DeletePlayerCheatRequest());
        Assert.Equal([Leader, Member], await Roles(clients[3]));

        await clients[1].Succeed(Leave);
        Assert.Equal([3], (await clients[3].Ask(Leave)).RemovedBuffId);
        Assert.Equal(InvalidGuildId, await clients[3].Refuse(Join));
        await clients[3].Succeed(new CreateGuildRequest { Name = "Gulls 1", Language = "en" });
    }

    [Fact]
    public async Task Who_rises_gets_a_letter_but_not_without_end()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(2);
        await server.FoundGuild(1, 2);

        await clients[0].Succeed(Assign(2, Deputy));
        await clients[0].Succeed(Assign(2, Member));
        Assert.Equal(1, await Letters());
        for (var times = 0; times < 5; times++)
        {
            await clients[0].Succeed(Assign(2, Deputy));
            await clients[0].Succeed(Assign(2, Member));
        }
        Assert.Equal(3, await Letters());

        async Task<int> Letters() => (await clients[1].Ask(new PlayerGameStateRequest())).InboxMessage.Count(letter =>
            InboxMessageCompensationTitleParam.Parser.ParseFrom(letter.TitleProtoMessage).HardCodedText
                == "letters.promotion.Deputy.title");
    }

    [Fact]
    public async Task A_friend_inherits_before_a_simulated_officer_and_a_newcomer_last()
    {
        const int Simulated = 2, Friend = 3, Newcomer = 4;
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(4);
        await server.FoundGuild(1, Simulated, Friend, Newcomer);
        await server.SetRole(Simulated, CoLeader);
        await server.SetRole(Newcomer, Deputy);
        await server.Inside(game =>
        {
            game.Get<Players>()[Simulated].Profile.Neighbour = new(1);
            game.Get<GuildStore>()[1].Members.Find(Newcomer)!.ProbationEnd = server.Now + 60;
        });

        foreach (var heir in new[] { Friend, Simulated, Newcomer })
        {
            var guild = await clients[3].Ask(new GuildInfoRequest());
            Assert.Equal(heir, guild.HeirId);
            await clients[guild.GuildMember.Single(member => member.Role == Leader).PlayerId - 1].Succeed(Leave);
        }

        var log = (await clients[3].Ask(new GuildLogInfoRequest())).Logs;
        Assert.Equal([Newcomer, Simulated, Friend], log
            .Where(entry => entry.Type == GuildLogType.AnyPromotionsAndDemotionsOfPlayersGuildRanks)
            .Select(entry => (int)entry.Parameters[0]));
    }

    [Theory]
    [InlineData(CoLeader, 4, Leader)]
    [InlineData(CoLeader, 5, CoLeader)]
    [InlineData(Member, 9, Leader)]
    [InlineData(Member, 10, Member)]
    public async Task A_leader_who_stays_away_changes_places_with_an_active_member(
        GuildRoleType active, int days, GuildRoleType expected)
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        await server.JoinMany(3);
        await server.FoundGuild(1, 2, 3);
        await server.SetRole(2, Deputy);
        await server.SetRole(3, active);
        await server.Restart();

        server.Time.Advance(TimeSpan.FromDays(days - .5));
        await server.Join("mate 2");
        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(.5)));

        var roles = await Roles(await server.Join("mate 2"));
        Assert.Equal([expected, Deputy, expected == Leader ? active : Leader], roles);
    }

    [Theory]
    [InlineData(1L)]
    [InlineData(1L, 2L)]
    public async Task A_stranger_takes_the_lead_from_nobody_who_is_only_away(params long[] absent)
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        await server.JoinMany(3);
        await server.FoundGuild(absent);
        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(3)));
        var newcomer = await server.Join("mate 2");
        await newcomer.Succeed(Join);

        server.Time.Advance(TimeSpan.FromDays(6));
        Assert.Equal(Member, (await Roles(newcomer)).Last());
        server.Time.Advance(TimeSpan.FromDays(1));
        Assert.Equal(Leader, (await Roles(newcomer)).Last());
    }

    [Fact]
    public async Task Whom_the_leader_has_met_follows_before_a_friend_who_is_away()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        await server.JoinMany(4);
        await server.FoundGuild(1, 2);
        await server.Restart(() => server.Time.Advance(TimeSpan.FromDays(3)));
        var newcomer = await server.Join("mate 2");
        await newcomer.Succeed(Join);
        var leader = await server.Join("mate 0");

        Assert.Equal(3, (await leader.Ask(new GuildInfoRequest())).HeirId);
        await leader.Succeed(Leave);
        Assert.Equal([Member, Leader], await Roles(newcomer));

        var successor = await server.Join("mate 3");
        await successor.Succeed(Join);
        await newcomer.Succeed(Assign(4, Leader));
        Assert.Equal(3, (await successor.Ask(new GuildInfoRequest())).HeirId);
    }

    [Fact]
    public async Task Probation_spares_beginners_and_grows_for_those_who_change_often()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var player = (await server.JoinMany(2))[1];
        await server.FoundGuild(1);

        List<int> announced = [];
        List<int> lengths = [await JoinAndLeave()];
        await server.Inside(game => game.Get<Players>()[2].Profile.Level = 2);
        lengths.AddRange(await JoinAndLeave(), await JoinAndLeave(), await JoinAndLeave());
        server.Time.Advance(TimeSpan.FromSeconds(300 + 600));
        lengths.Add(await JoinAndLeave());
        Assert.Equal([0, 60, 300, 300, 60], lengths);
        Assert.Equal([0, 300, 300, 300, 300], announced);

        await player.Succeed(Join);
        var help = new HelpFulfillOrderRequest { PlayerId = 2 };
        Assert.Equal(GuildMemberInProbation, await player.Refuse(help));
        server.Time.Advance(TimeSpan.FromSeconds(300));
        Assert.Equal(InvalidPlayerId, await player.Refuse(help));

        async Task<int> JoinAndLeave()
        {
            var end = (await player.Ask(Join)).GuildMember[1].ProbationTime;
            announced.Add((await player.Ask(new GuildInfoRequest())).NextProbation);
            await player.Succeed(Leave);
            return Math.Max(0, end - server.Now);
        }
    }

    [Fact]
    public async Task Experience_raises_levels_and_the_log_tells_it_page_by_page()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var leader = (await server.JoinMany(1))[0];
        await server.FoundGuild(1);

        await leader.Succeed(new AddGuildItemsCheatRequest { GuildItem = { TestDesign.Item(GuildExperience, 300) } });
        Assert.Equal(
            ["GuildLevelUp 2", "GuildLevelUp 3", $"level 3, {Places + 3} places, 2 items"], await Heard(leader));

        await server.Inside(game =>
        {
            for (var i = 1; i <= GuildLog.Capacity; i++)
                game.Get<GuildLog>().Write(game.Get<GuildStore>()[1], i, GuildLogType.EmblemChange, i);
        });
        Assert.Equal(
            Enumerable.Range(1, GuildLog.Capacity).Reverse(), (await Read()).Select(entry => (int)entry.Parameters[0]));

        await server.Inside(game =>
        {
            for (var i = 1; i <= GuildLog.Capacity; i++)
            {
                game.Get<GuildLog>().Write(game.Get<GuildStore>()[1], 1, GuildLogType.APlayerGotKicked, i, 1);
                game.Get<GuildLog>().Write(game.Get<GuildStore>()[1], 1, GuildLogType.FundDonation, 1, i);
            }
        });
        var log = await Read();
        Assert.Equal((GuildLog.Capacity, GuildLog.Capacity), (log.Count, log[0].Parameters[1]));
        Assert.Equal(GuildLog.Capacity / 10, log.Count(entry => entry.Type != GuildLogType.EmblemChange));

        async Task<List<GuildLogParam>> Read()
        {
            List<GuildLogParam> read = [];
            for (var page = new GuildLogInfoResponse(); !page.IsLastPage; read.AddRange(page.Logs))
                page = await leader.Ask(new GuildLogInfoRequest { LastMessageId = read.LastOrDefault()?.Id ?? 0 });
            return read;
        }
    }

    [Fact]
    public async Task Search_takes_texts_literally_and_recommendations_begin_with_what_can_be_joined()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(4);
        await clients[0].Succeed(new CreateGuildRequest { Name = "Möwen Омск", Language = "de" });
        await clients[1].Succeed(new CreateGuildRequest { Name = "Big Gulls", Language = "en", MinJoinLevel = 2 });
        await clients[2].Succeed(new CreateGuildRequest { Name = "Gulls", Language = "en" });

        Assert.Equal([3, 2], await Search("gull", "en"));
        Assert.Equal([1], await Search("MÖ", ""));
        Assert.Equal([1], await Search("mowen", ""));
        Assert.Equal([1], await Search("омск", ""));
        Assert.Empty(await Search("gull", "de"));
        Assert.Empty(await Search("%", ""));
        Assert.Equal([3, 2], await Recommended(offset: 0));
        Assert.Equal([1], await Recommended(offset: 2));

        async Task<IEnumerable<long>> Search(string name, string language) =>
            (await clients[3].Ask(new SearchForGuildRequest { NamePattern = name, Language = language })).Guild
                .Select(guild => guild.GuildId);

        async Task<IEnumerable<long>> Recommended(int offset) =>
            (await clients[3].Ask(new RecommendedGuildRequest { Language = "en", Offset = offset, Limit = 99 })).Guild
                .Select(guild => guild.GuildId);
    }

    [Fact]
    public async Task A_guild_changes_its_country_once_a_day()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var leader = (await server.JoinMany(1))[0];
        await server.FoundGuild(1);

        await leader.Succeed(In("GB"));
        await leader.Succeed(In("GB"));
        Assert.Equal(GuildActionCounterLimitReached, await leader.Refuse(In("NZ")));
        server.Time.Advance(TimeSpan.FromDays(1));
        await leader.Succeed(In("NZ"));

        static UpdateGuildRequest In(string country) => new(Settings()) { CountryCode = country };
    }

    [Fact]
    public async Task Nobody_pesters_a_guild_or_is_pestered_by_one()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(3);
        var (leader, visitor, kicked) = (clients[0], clients[1], clients[2]);
        await server.FoundGuild(1, 3);
        await leader.Succeed(Invite(2));
        await visitor.Succeed(new GuildInvitationChatRequest { GuildId = 1 });
        Assert.Equal(["1 in the inbox", "1 in the inbox"], await Heard(leader));
        await leader.Succeed(new GuildInvitationSetMarkRequest { PlayerId = 2 });
        Assert.Equal(["1 in the inbox"], await Heard(leader));
        await leader.Succeed(new GuildInvitationSetMarkRequest { PlayerId = 2, Mark = true });
        await visitor.Succeed(new GuildInvitationChatRequest { GuildId = 1 });
        Assert.Empty(await Heard(leader));

        for (var times = 0; times < 5; times++)
        {
            await visitor.Succeed(Join);
            await visitor.Succeed(Leave);
        }
        Assert.Equal(TimerNotReady, await visitor.Refuse(Join));

        await leader.Succeed(Assign(3, Outsider));
        Assert.Equal(GuildIsClosed, await kicked.Refuse(Join));
        await Pester(letters: 3);
        server.Time.Advance(TimeSpan.FromMinutes(15));
        await leader.Succeed(Invite(3));
        await kicked.Succeed(Join);

        await kicked.Succeed(Leave);
        await leader.Succeed(Leave);
        await server.FoundGuild(1);
        await Pester(letters: 2);

        async Task Pester(int letters)
        {
            for (var sent = 0; sent < letters; sent++)
            {
                await leader.Succeed(Invite(3));
                await leader.Succeed(Answer(3, GuildAnswer.GuildRevoke));
            }
            Assert.Equal(ActiveInvitation, await leader.Refuse(Invite(3)));
        }
    }

    /// <summary>The status that the first player would get. The guild stays as it is.</summary>
    static Task<StatusCode> TryAndUndo(TestServer server, IMessage request) => server.Inside(game =>
        Assert.Throws<Refused>(() => game.Get<Ledger>().Step(() =>
        {
            game.Get<Handlers>().Run(game.Get<Players>()[1], request);
            throw new Refused(Ok);
        })).Status);

    static async Task<IEnumerable<GuildRoleType>> Roles(TestClient member) =>
        (await member.Ask(new GuildInfoRequest())).GuildMember.Select(each => each.Role);

    static string? Describe(IMessage push) => push switch
    {
        GuildMemberCountNotification count => $"{count.MemberCount} members",
        GuildLogNotification { Logs: [var entry] } => $"{entry.Type} {string.Join(' ', entry.Parameters)}",
        GuildMemberUpdateResponse news => $"{news.GuildMember.PlayerId} is {news.GuildMember.Role}"
            + string.Concat(news.RemovedBuffId.Select(buff => $", loses {buff}")),
        GuildInvitationNotification inbox => $"{inbox.Invitation.Count} in the inbox",
        GuildUpdateResponse news =>
            $"level {news.Guild.Level}, {news.Guild.MemberLimit} places, {news.GuildItem.Count} items",
        _ => null,
    };

    /// <summary>What the guild has told a player since the last call.</summary>
    static async Task<List<string>> Heard(TestClient player)
    {
        await player.Ask(new ServerTimeRequest()); // Its answer comes after all pushes.
        var heard = player.Pushes
            .Select(push => Describe(Wire.Read(Commands.Of((CommandCode)push.CommandId)!.Response!, push.Data)))
            .OfType<string>().ToList();
        player.Pushes.Clear();
        return heard;
    }
}
