/*
 * Supplies a game design with small, fast guilds and the shortcuts that guild tests use to fill
 * and steer them. Tests start a server with Guilds, let players in through JoinMany and put them
 * into a guild with FoundGuild, which works on the game directly and skips cost, rights and
 * probation. The remaining helpers build requests, mostly aimed at guild 1, the first one founded.
 * Limits and durations are kept low so that tests can reach them in a few steps.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds.Membership;
using Kestrel.Tidewood.Server.Progression;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Small guilds with the game's own rights, and a quick way into one.</summary>
static class GuildDesign
{
    /// <summary>
    /// Durations are in seconds. Rock and CountryChanges are ids, while Places is the number of
    /// members a guild of level 1 can hold.
    /// </summary>
    public const int Day = 24 * 3600, Places = 8, Rock = 2, CountryChanges = 1;

    /// <summary>
    /// Declared before Guilds because its initializer reads both, and static initializers run in
    /// textual order.
    /// </summary>
    public static readonly InventoryItemData GuildExperience = new(6, 21001), GuildPlaces = new(7, 21002);

    /// <summary>The small game with guilds.</summary>
    public static DesignData Guilds { get; } = With(new()
    {
        Resources =
        [
            new() { Id = new(GuildExperience.Id), Name = "guildExperience", InventoryGroup = GuildExperience.Group },
            new() { Id = new(GuildPlaces.Id), Name = "guildPlaces", InventoryGroup = GuildPlaces.Group },
        ],
        FeatureUnlocks = [new() { Id = FeatureUnlockType.Guild, Name = "guild" }],
        BuildingGrounds =
        [
            new()
            {
                // Each guild's own island opens with one large hut.
                Id = new(Rock), Name = "rock", IsGuildOwned = true,
                Opening = new() { Expansions = [1], Buildings = [new() { Building = new(LargeHut) }] },
            },
        ],
        Guilds =
        [
            new()
            {
                // Rights come from the real content folder, so a change of the shipped guild
                // actions reaches these tests; the other numbers are made up here. Probation
                // matters from player level 2 on and lasts 60 seconds in the first tier, 300 in
                // the second.
                Id = new(1), Cost = [new(Coins, 30)], Experience = GuildExperience, GuildMemberSlots = GuildPlaces,
                CountryChangeCounter = new(CountryChanges), SearchLimit = 2, AvailableLanguage = ["en", "de"],
                NamePattern = new() { MinLength = 3, MaxLength = 12 },
                DescriptionPattern = new() { MaxLength = 20 }, NoticePattern = new() { MaxLength = 20 },
                Action = DesignData.Load(Path.Combine(Sources.Root, "content")).Guild.Action,
                ProbationActivationLevel = 2,
                ProbationTier =
                [
                    new() { Tier = 1, ProbationPeriodDuration = 60, Cooldown = 600 },
                    new() { Tier = 2, ProbationPeriodDuration = 300, Cooldown = 600 },
                ],
            },
        ],
        GuildLevels = [Level(1, 0, Places), Level(2, 100, 1), Level(3, 300, 2)],
        GuildActionCounters = [new() { Id = new(CountryChanges), Counter = 1 }],
    }, Game.Constants with
    {
        InvitationLive = Day, MaxGuildInvitations = 2, GuildLeaderCandidateActivity = 2 * Day,
        GuildLeaderInactivityWithCoLeader = 5 * Day, GuildLeaderInactivityWithoutCoLeader = 10 * Day,
    });

    /// <summary>Founds a guild without a command, in any design. Players are counted from 1.</summary>
    /// <param name="members">The first one leads; nobody is in probation.</param>
    public static Task<long> FoundGuild(this TestServer server, params long[] members) => server.Inside(game =>
    {
        // Open policy, no minimum level and empty texts, so that nothing stands in the way of
        // tests that only need some guild.
        var choice = new GuildChoice("en", GuildJoinPolicyType.Open, 0, "", "", new(0, 0, 0, 0));
        var guild = game.Get<FoundingFeature>().Open($"Gulls {members[0]}", choice);
        // The players must have signed in before, and at least one id is needed because the first
        // is read for the name and the leader. The feature is added by hand, so callers need not
        // have unlocked guilds.
        foreach (var player in members.Select(id => game.Get<Players>()[id]))
        {
            var role = player.Id == members[0] ? GuildRoleType.Leader : GuildRoleType.Member;
            player.Get<ProgressState>().Features.Add(FeatureUnlockType.Guild);
            game.Get<MembershipFeature>().Enrol(guild, player, role);
        }
        return guild.Id;
    });

    /// <summary>New players to whom guilds are open.</summary>
    public static async Task<TestClient[]> JoinMany(this TestServer server, int count)
    {
        // Joins one after the other, never in parallel, so on a fresh server clients[0] is player
        // 1, clients[1] is player 2 and so on. Tests rely on this when they pass ids.
        var clients = new TestClient[count];
        for (var i = 0; i < count; i++)
            await (clients[i] = await server.Join($"mate {i}")).Succeed(UnlockGuilds);
        return clients;
    }

    public static UnlockFeatureRequest UnlockGuilds => new() { FeatureId = FeatureUnlockType.Guild.Value };

    /// <summary>
    /// Sets the role without asking for anyone's rights. The player has to be in a guild already,
    /// or the lookup yields null and the call throws.
    /// </summary>
    public static Task SetRole(this TestServer server, long player, GuildRoleType role) => server.Inside(game =>
        game.Get<GuildStore>().Of(game.Get<Players>()[player])!.Members.Find(player)!.Role = role);

    /// <summary>
    /// The role Outsider removes the player from the guild.
    /// </summary>
    public static AssignPlayerToGuildRoleRequest Assign(long player, GuildRoleType role, long guild = 1) =>
        new() { GuildId = guild, PlayerIdToAssign = player, Role = role };

    /// <summary>
    /// Sends all settings at once: what a caller leaves out goes back to its default and does not
    /// keep its former value.
    /// </summary>
    public static UpdateGuildRequest Settings(GuildJoinPolicyType policy = default, int minLevel = 0) =>
        new() { GuildId = 1, Language = "en", JoinPolicy = policy, MinJoinLevel = minLevel };

    public static GuildInvitationRequest Invite(long player) => new() { InvitedPlayerId = player };

    public static GuildApplicationAnswerRequest Answer(long player, GuildAnswer answer) =>
        new() { PlayerId = player, Answer = answer };

    /// <summary>
    /// Experience is the amount a guild must have reached, and the places are a reward of the
    /// level: level 2 asks for 100 and grants 1 place.
    /// </summary>
    static GuildLevelType Level(int level, int experience, int places) => new()
    {
        Id = new(level), Name = $"level {level}", Level = level, Rewards = [new(GuildPlaces, places)],
        Requirements = new() { CurrentResourceState = [new(GuildExperience, experience)] },
    };
}
