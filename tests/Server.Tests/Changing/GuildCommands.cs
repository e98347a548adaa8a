/*
 * Supplies the guild requests together with the small worlds they need. WithOutsider tests a
 * player facing someone else's guild, AsLeader tests the leader of a guild, and Arranged is used
 * directly where neither setting fits. Each helper joins the extra clients, founds the guild and
 * registers the refusals before it returns the request under test. Player ids follow the order of
 * joining, so the tested player is 1 and newcomers count from 2.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.GuildAnswer;
using static Kestrel.Tidewood.Protocol.GuildRoleType;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.GuildDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class GuildCommands : ChangingCommands
{
    /// <summary>
    /// Shared between cases, as the accepted request in one and as a refusal in others. Protobuf
    /// messages are mutable, so a case must copy it rather than change it.
    /// </summary>
    static readonly GuildApplicationRequest Apply = new() { GuildId = 1 };
    static readonly GuildInvitationAnswerRequest Decline = new() { GuildId = 1, Answer = GuildDecline };

    protected override DesignData Design => GuildDesign.Guilds;

    /// <summary>
    /// In the AsLeader cases the player ids carry the reason for a refusal: 1 is the leader, 2 a
    /// member, 3 a player without a guild and 9 nobody. So Invite(3) is accepted, Invite(2) gives
    /// IsMemberOfGuild and Invite(9) gives InvalidPlayerId.
    /// </summary>
    protected override ChangingCommand[] Cases =>
    [
        WithOutsider<CreateGuildRequest>((_, refused) =>
        {
            // Taken, because WithOutsider has founded player 2's guild by the time this is sent.
            refused.Add(Create("GULLS 2"), NameInUse);
            refused.Add(Create("Far too long a name"), NameTooLong);
            refused.Add(Create("Shit Club"), NameBlocked);
            // The copy constructor clones a valid request and the initializer then spoils one
            // field, so the status can only stem from that field.
            refused.Add(new CreateGuildRequest(Create("Terns")) { Description = "Oh, SHIT!" }, TextBlocked);
            refused.Add(new CreateGuildRequest(Create("Terns")) { Icon = 7 }, InvalidItemId);
            refused.Add(new CreateGuildRequest(Create("Terns")) { CountryCode = "XX" }, InvalidCountryCode);
            refused.Add(new CreateGuildCheckRequest { Name = "Terns", Language = "xx" }, InvalidData);
            return Task.FromResult(Create("Terns"));
        }),
        WithOutsider<JoinGuildRequest>((leader, refused) =>
        {
            refused.Add(new JoinGuildRequest { GuildId = 9 }, InvalidGuildId);
            // The third argument names the client that sends the request. Here it is the leader,
            // who already belongs to a guild, while the tested player may still join.
            refused.Add(new JoinGuildRequest { GuildId = 1 }, IsMemberOfGuild, leader);
            refused.Add(Create("Terns"), IsMemberOfGuild, leader);
            refused.Add(new GuildInfoRequest(), NotMemberOfGuild);
            refused.Add(Apply, GuildIsClosed);
            return Task.FromResult(new JoinGuildRequest { GuildId = 1 });
        }),
        WithOutsider(async (leader, refused) =>
        {
            // The policy decides which route is open. Without this step joining works and Apply is
            // refused with GuildIsClosed, as in the case above; after it, joining is refused with
            // that status and Apply is accepted.
            await leader.Succeed(Settings(GuildJoinPolicyType.Application));
            refused.Add(new JoinGuildRequest { GuildId = 1 }, GuildIsClosed);
            refused.Add(Decline, InvalidInvitation);
            return Apply;
        }),
        WithOutsider(async (leader, refused) =>
        {
            await leader.Succeed(Invite(1));
            // Leaves Answer at its enum default, which does not count as an answer even though an
            // invitation is waiting.
            refused.Add(new GuildInvitationAnswerRequest { GuildId = 1 }, InvalidGuildAnswer);
            refused.Add(Invite(1), ActiveInvitation, leader);
            // An open invitation has to be answered first; it blocks an application as well as a
            // second invitation.
            refused.Add(Apply, ActiveInvitation);
            return Decline;
        }),
        WithOutsider(async (leader, _) =>
        {
            await leader.Succeed(Invite(1));
            return new GuildInvitationChatRequest { GuildId = 1 };
        }),
        AsLeader(new LeaveGuildRequest { GuildId = 1 }, (new LeaveGuildRequest { GuildId = 2 }, InvalidGuildId)),
        AsLeader(
            Settings(minLevel: 2),
            (Settings(minLevel: 3), InvalidData), (Settings((GuildJoinPolicyType)7), InvalidData),
            (new UpdateGuildRequest(Settings()) { InternalNotice = new('x', 21) }, GuildNoticeTooLong)),
        AsLeader(
            Assign(2, Deputy),
            (Assign(2, (GuildRoleType)1), InvalidData), (Assign(2, Member), GuildRoleAlreadyAssigned),
            (Assign(1, CoLeader), InvalidPlayerId), (Assign(3, Outsider), InvalidPlayerId),
            (Assign(2, Deputy, guild: 2), InvalidGuildId)),
        AsLeader(Invite(3), (Invite(2), IsMemberOfGuild), (Invite(9), InvalidPlayerId)),
        AsLeader(
            Answer(3, GuildRevoke),
            (Answer(3, GuildInvite), InvalidInvitationState), (Answer(3, GuildAccept), InvalidGuildAnswer),
            (Answer(2, GuildRevoke), InvalidInvitation)).After(Invite(3)),
        Arranged(async scenario =>
        {
            // The applicant joins as player 2 but is left out of FoundGuild. The leader must
            // switch to applications before the applicant applies, and only then is there an
            // application from player 2 to mark.
            var applicant = (await scenario.Server.JoinMany(1))[0];
            await scenario.Server.FoundGuild(1);
            await scenario.Player.Succeed(Settings(GuildJoinPolicyType.Application));
            await applicant.Succeed(new GuildApplicationRequest { GuildId = 1 });
            return new GuildInvitationSetMarkRequest { PlayerId = 2 };
        }),
        new(new ChangePlayerJoinPolicyRequest { JoinPolicy = PlayerJoinPolicyType.DeclineInvitation }),

        AsLeader(new AddGuildItemsCheatRequest { GuildItem = { TestDesign.Item(GuildExperience, 150) } }),
        AsLeader(new SetGuildProbationRemainingTimeCheatRequest { RemainingSeconds = 5 }),
        AsLeader(new SetGuildProbationRemainingCooldownTimeCheatRequest { RemainingSeconds = 5 }),
        AsLeader(new SetGuildActionCounterCheatRequest { BalancingId = CountryChanges, Counter = 1 }),
        AsLeader(
            new SetLastLoginTimeCheatRequest { PlayerId = 2, LastLoginTime = 5 },
            (new SetLastLoginTimeCheatRequest { PlayerId = 2, LastLoginTime = int.MaxValue }, InvalidTimeAmount)),
        Arranged(async scenario =>
        {
            var invitee = (await scenario.Server.JoinMany(1))[0];
            await scenario.Server.FoundGuild(1);
            await scenario.Player.Succeed(Invite(2));
            await invitee.Succeed(Decline);
            // A declined invitation still blocks a new one, and that leftover is what the returned
            // cheat request removes.
            scenario.Refused.Add(Invite(2), ActiveInvitation);
            return new RemoveDeclinedInvitationCheatRequest { GuildId = 1 };
        }),
    ];

    static CreateGuildRequest Create(string name) => new() { Name = name, Language = "en" };

    /// <summary>The player is in no guild; player 2 leads one.</summary>
    static ChangingCommand WithOutsider<TRequest>(Func<TestClient, Refusals, Task<TRequest>> arrange)
        where TRequest : IMessage => Arranged(async scenario =>
        {
            // Comes before the callback, so that the refusals registered there are answered for
            // their own reasons and not because guilds are still locked for this player.
            await scenario.Player.Succeed(UnlockGuilds);
            var leader = (await scenario.Server.JoinMany(1))[0];
            await scenario.Server.FoundGuild(2);
            return await arrange(leader, scenario.Refused);
        });

    /// <summary>The player leads a guild with player 2; player 3 is in none.</summary>
    static ChangingCommand AsLeader(IMessage request, params (IMessage Request, StatusCode Status)[] refused) =>
        new(request.GetType(), async scenario =>
        {
            // Has to run before FoundGuild, which names player 2 as a member.
            await scenario.Server.JoinMany(2);
            await scenario.Server.FoundGuild(1, 2);
            foreach (var (wrong, status) in refused)
                scenario.Refused.Add(wrong, status);
            // The request is known here only as IMessage, so the constructor is given its runtime
            // type; WithOutsider gets the type from TRequest instead.
            return request;
        });
}

/// <summary>
/// Stands outside GuildCommands because C# allows extension methods only in a static class that is
/// not nested.
/// </summary>
file static class Steps
{
    /// <summary>Sends a request once the case is arranged.</summary>
    public static ChangingCommand After(this ChangingCommand command, IMessage step) => command with
    {
        Arrange = async scenario =>
        {
            // The wrapped arrangement runs first, since the step depends on it: Invite(3) needs
            // the guild that AsLeader founds. The with expression copies the command, so the one
            // passed in keeps its own Arrange.
            var request = await command.Arrange(scenario);
            await scenario.Player.Succeed(step);
            return request;
        },
    };
}
