/*
 * Supplies the requests on guild projects, guild donations and guild buildings. InGuild builds the
 * world for each case: a second client joins, the guild is founded with both, the preparatory
 * requests are sent as the tested player, and the refusals are registered. Refusals sent as the
 * plain member show which actions need more rights than membership.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.ProjectGuild;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class GuildProjectCommands : ChangingCommands
{
    static readonly int First = Breakfast.Id.Value;

    /// <summary>
    /// Read by the cases as well, to look up projects and containers by name, so names used there
    /// must exist in this design.
    /// </summary>
    protected override DesignData Design => ProjectGuild.Design;

    protected override ChangingCommand[] Cases =>
    [
        InGuild(Start(Breakfast), refused: (refusals, member) =>
        {
            refusals.Add(Start(Breakfast), GuildMemberNotAuthorized, member);
            // Breakfast itself is known, so a difficulty of 2 or 0 gives GuildProjectNotAvailable,
            // while the unknown id 7 gives InvalidProjectId.
            refusals.Add(Start(Breakfast, difficulty: 2), GuildProjectNotAvailable);
            refusals.Add(Start(Breakfast, difficulty: 0), GuildProjectNotAvailable);
            refusals.Add(Start(Design.GuildProjects["seaWall"]), GuildLevelTooLow);
            refusals.Add(new StartGuildProjectRequest { BalancingId = 7, DifficultyLevel = 1 }, InvalidProjectId);
        }),
        InGuild(new CancelGuildProjectRequest { BalancingId = First }, [Start(Breakfast)], (refusals, member) =>
        {
            refusals.Add(new CancelGuildProjectRequest { BalancingId = First }, GuildMemberNotAuthorized, member);
            // Jetty exists but was not started, so there is nothing to cancel.
            refusals.Add(new CancelGuildProjectRequest { BalancingId = Jetty.Id.Value }, GuildProjectNotAvailable);
            refusals.Add(Start(Breakfast), GuildProjectIsActive);
        }),
        InGuild(Video("wheat"), [Start(Breakfast), Start(Jetty), Video("egg")], (refusals, _) =>
        {
            // The egg video in Before has used up its count, so a second one is over the limit,
            // while the first wheat video is still accepted.
            refusals.Add(Video("egg"), PlayerActionCounterLimitReached);
            refusals.Add(Video("wood"), InvalidItemId);
            // Breakfast and Jetty are both running at this point, and a third project is turned
            // down.
            refusals.Add(Start(Design.GuildProjects["flowerParade"]), GuildProjectIsActive);
        }),
        InGuild(Donation("guildCoinPurse"), refused: (refusals, _) =>
            refusals.Add(new BuyGuildResourceExchangeContainerRequest { Id = 7 }, InvalidContainerId)),
        InGuild(Upgrade(Depot), refused: (refusals, member) =>
        {
            refusals.Add(Upgrade(Depot), GuildMemberNotAuthorized, member);
            // The building below Depot is a guild building that needs a higher guild level; id 1
            // is not a guild building at all.
            refusals.Add(Upgrade(Depot - 1), GuildLevelTooLow);
            refusals.Add(Upgrade(1), InvalidBuildingId);
        }),
        InGuild(new SkipBuildingTimeRequest { BuildingId = Depot }, [Upgrade(Depot)], (refusals, _) =>
        {
            refusals.Add(Upgrade(Depot), ConstructionNotFinished);
            // Each refusal has its own cause: Depot is still under construction from Before, Depot
            // + 1 costs more than is there, and skipping Depot + 1 fails because no upgrade was
            // begun on it.
            refusals.Add(Upgrade(Depot + 1), NotEnoughResources);
            refusals.Add(new SkipBuildingTimeRequest { BuildingId = Depot + 1 }, BuildingIsIdle);
        }) with { Case = "guild" },
        InGuild(new ProgressGuildProjectTasksCheatRequest { Amount = 9999 }, [Start(Breakfast)]),
        InGuild(new SkipGuildProjectTimeCheatRequest(), [Start(Breakfast)]),
        InGuild(new SetGuildProjectCompletionsCheatRequest { BalancingId = First, DifficultyLevel = 2 }),
        InGuild(new SkipGuildProjectBoosterTimesCheatRequest { BalancingId = First, RemainingTime = 60 }),
    ];

    static UpgradeGuildBuildingRequest Upgrade(int building) => new() { BuildingId = building };

    /// <summary>
    /// An instance method, unlike its neighbours, because it reads the Design property to turn a
    /// container name into its id.
    /// </summary>
    BuyGuildResourceExchangeContainerRequest Donation(string name) =>
        new() { Id = Design.ResourceExchangeContainers[name].Id.Value };

    static ChangingCommand InGuild<TRequest>(
        TRequest request, IMessage[]? before = null, Action<Refusals, TestClient>? refused = null)
        where TRequest : IMessage => Arranged(async scenario =>
    {
        var member = await scenario.Server.Join("member");
        // Counts the player and the member who has just joined, so the join has to come first.
        await Found(scenario.Server, members: 2);
        // Sent in the given order after the guild exists. Each must succeed, so a broken setup
        // shows up here and not as a puzzling result of the request under test.
        foreach (var step in before ?? []) await scenario.Player.Succeed(step);
        refused?.Invoke(scenario.Refused, member);
        return request;
    });
}
