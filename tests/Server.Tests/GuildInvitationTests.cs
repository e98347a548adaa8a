/*
 * Follows invitations and applications between a guild and players from sending to joining,
 * declining, revoking and expiry. In each test player 1 leads guild 1, and client index i belongs
 * to player i + 1. An invitation lets its receiver in even if the guild is closed, so the tests
 * often compare the policy that different players are shown. The design allows 2 open invitations
 * and gives them one day to live, which sets the counts and time jumps used here.
 */
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Protocol.GuildAnswer;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.GuildDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class GuildInvitationTests
{
    static readonly JoinGuildRequest Join = new() { GuildId = 1 };
    static readonly GuildApplicationRequest Apply = new() { GuildId = 1 };

    [Fact]
    public async Task An_accepted_application_brings_a_letter_and_a_declined_one_has_to_wait()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(3);
        var (leader, welcome, unwelcome) = (clients[0], clients[1], clients[2]);
        await server.FoundGuild(1);
        await leader.Succeed(Settings(GuildJoinPolicyType.Application));
        await welcome.Succeed(Apply);
        await unwelcome.Succeed(Apply);
        // An open application blocks both a second one and an invitation by the leader, so at most
        // one entry links a player and a guild.
        Assert.Equal(ActiveApplication, await welcome.Refuse(Apply));
        Assert.Equal(ActiveApplication, await leader.Refuse(Invite(2)));
        // Under the application policy, joining directly is refused as in a closed guild until the
        // leader has answered.
        Assert.Equal(GuildIsClosed, await welcome.Refuse(Join));
        // Both entries are flagged for the leader because neither has been looked at or answered
        // so far.
        Assert.Equal([true, true], (await leader.Ask(new PlayerGameStateRequest())).Invitation.Select(it => it.Marked));

        await leader.Succeed(Answer(2, GuildInvite));
        var listed = (await leader.Ask(Answer(3, GuildDecline))).Invitation.Single();
        // The accepted application stays listed under its old state until the player joins; only
        // the declined one drops out.
        Assert.Equal((2, GuildInvitationState.GuildJoinApplication), (listed.PlayerId, listed.GuildInvitationState));
        var letters = (await welcome.Ask(new PlayerGameStateRequest())).InboxMessage;
        Assert.Single(letters, letter => letter.MessageType == InboxMessageType.GuildInvitationFromApplication);
        // Joining uses up the entry, so the leader's list is empty afterwards.
        await welcome.Succeed(Join);
        Assert.Empty((await leader.Ask(new GuildInvitationInfoRequest())).Invitation);

        // A declined player is locked out for as long as an invitation lives, one day in this
        // design, and may then apply again.
        Assert.Equal(DeclineInvitation, await unwelcome.Refuse(Apply));
        server.Time.Advance(TimeSpan.FromDays(1));
        await unwelcome.Succeed(Apply);
    }

    [Fact]
    public async Task Whom_the_guild_has_asked_begins_without_probation_in_a_first_guild_only()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(2);
        await server.FoundGuild(1);
        // Level 2 is where probation begins in this design. Below it the second join might show 0
        // for that reason alone.
        await server.Inside(game => game.Get<Players>()[2].Profile.Level = 2);

        Assert.Equal(0, await InviteAndJoin());
        await clients[1].Succeed(new LeaveGuildRequest { GuildId = 1 });
        // The same invitation no longer spares a player who has left a guild before: the first
        // tier's 60 seconds apply.
        Assert.Equal(server.Now + 60, await InviteAndJoin());

        async Task<int> InviteAndJoin()
        {
            await clients[0].Succeed(Invite(2));
            // Index 1 is the newcomer, as the leader is listed first.
            return (await clients[1].Ask(Join)).GuildMember[1].ProbationTime;
        }
    }

    [Fact]
    public async Task Who_is_muted_finds_somebody_who_takes_no_invitations()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(3);
        await server.FoundGuild(1);
        await clients[1].Succeed(
            new ChangePlayerJoinPolicyRequest { JoinPolicy = PlayerJoinPolicyType.DeclineInvitation });
        // Player 3 mutes the leader but leaves the own join policy alone, whereas player 2 really
        // declines invitations.
        await clients[2].Succeed(new MutePlayerInChatRequest { MutedPlayerId = 1 });

        // Both look alike to the leader, in the profile as well as in the refusal, so the muted
        // one can't tell that it was muted.
        foreach (var invitee in (long[])[2, 3])
        {
            var profile = await clients[0].Ask(new PlayerProfileRequest { PlayerId = invitee });
            Assert.Equal(PlayerJoinPolicyType.DeclineInvitation, profile.JoinPolicy);
            Assert.Equal(DeclineInvitation, await clients[0].Refuse(Invite(invitee)));
        }
        var own = await clients[2].Ask(new PlayerProfileRequest { PlayerId = 3 });
        // The stored policy is unchanged; only what the muted player is shown differs.
        Assert.Equal(PlayerJoinPolicyType.AllowInvitation, own.JoinPolicy);
    }

    [Fact]
    public async Task Invitations_are_limited_and_open_a_closed_guild_until_they_expire()
    {
        await using var server = await TestServer.Start(GuildDesign.Guilds);
        var clients = await server.JoinMany(4);
        var leader = clients[0];
        await server.FoundGuild(1);
        await leader.Succeed(Settings(GuildJoinPolicyType.Closed));

        await leader.Succeed(Invite(2));
        await leader.Succeed(Invite(3));
        // Two invitations are open, so the third is refused although player 4 has none yet.
        Assert.Equal(GuildInvitationLimitReached, await leader.Refuse(Invite(4)));
        // The guild is closed, but an invited player is told it is open, since joining would
        // succeed.
        Assert.Equal(GuildJoinPolicyType.Open, await PolicyFor(clients[1]));
        await clients[1].Succeed(Join);
        // Player 2 joined and so freed a place under the limit, which is why the invitation
        // refused above now goes through.
        await leader.Succeed(Invite(4));
        await leader.Succeed(Answer(4, GuildRevoke));
        // Revoking takes effect at once: both the policy shown and the attempt to join are back to
        // closed.
        Assert.Equal(GuildJoinPolicyType.Closed, await PolicyFor(clients[3]));
        Assert.Equal(GuildIsClosed, await clients[3].Refuse(Join));

        await leader.Succeed(Settings(GuildJoinPolicyType.Open));
        await leader.Succeed(Assign(2, GuildRoleType.Outsider));
        // Player 2 has just been expelled and sees a closed guild, while player 4, who was never a
        // member, sees the open one.
        Assert.Equal(GuildJoinPolicyType.Closed, await PolicyFor(clients[1]));
        Assert.Equal(GuildJoinPolicyType.Open, await PolicyFor(clients[3]));
        await leader.Succeed(Settings(GuildJoinPolicyType.Closed));

        var status = new GuildInvitationStatusRequest { GuildId = 1 };
        // The invitation to player 3 has outlived all changes of policy. Only the passing day ends
        // it, and the closed guild then turns the player away.
        Assert.NotNull((await clients[2].Ask(status)).Invitation);
        server.Time.Advance(TimeSpan.FromDays(1));
        Assert.Null((await clients[2].Ask(status)).Invitation);
        Assert.Equal(GuildIsClosed, await clients[2].Refuse(Join));

        static async Task<GuildJoinPolicyType> PolicyFor(TestClient reader) =>
            (await reader.Ask(new GuildPublicInfoRequest { GuildId = 1 })).Guild.JoinPolicy;
    }
}
