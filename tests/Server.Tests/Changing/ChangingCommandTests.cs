/*
 * Runs the cases collected by ChangingCommands.All through one shared scenario and checks that the
 * collection is complete. The scenario prepares a fresh server, proves that refusals leave the
 * world as it was, then sends the request and repeats it with the same key, also over a new
 * connection. The world may change only the first time, and the answer must tell the item totals
 * that changed. Two further tests use reflection and the command table to find handlers without a
 * case and commands that the game would give up when the connection is lost.
 */
using System.Reflection;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Network.Accounts;

namespace Kestrel.Tidewood.Server.Tests.Changing;

/// <summary>What holds for every command that changes something.</summary>
public class ChangingCommandTests
{
    /// <summary>
    /// These are endings of names, not whole names: "InfoRequest" also covers InventoryInfoRequest.
    /// A new entry exempts all requests that end with it from two tests below, so keep it specific.
    /// A query may still have a case, as EventThresholdInfoRequest does.
    /// </summary>
    static readonly string[] Queries =
    [
        "InfoRequest", "StateRequest", nameof(LoginRequest), nameof(ServerTimeRequest), nameof(PlayerProfileRequest),
        nameof(SearchForGuildRequest), nameof(RecommendedGuildRequest), nameof(CreateGuildCheckRequest),
        nameof(GuildInvitationStatusRequest),
        nameof(EvaluatePersonalOffersRequest), nameof(MoveExpansionRequest),
    ];

    /// <summary>
    /// Passes names instead of commands because xunit can list strings as separate tests; a command
    /// holds a delegate.
    /// </summary>
    public static TheoryData<string> Names => [.. ChangingCommands.All.Select(command => command.Name)];

    [Theory, MemberData(nameof(Names))]
    public async Task Changes_once_and_tells_every_total(string name)
    {
        // Single throws if two cases share a name, so a second case for the same request type must
        // set Case.
        var command = ChangingCommands.All.Single(command => command.Name == name);
        await using var server = await TestServer.Start(command.Design);
        await using var client = await server.Join();
        foreach (var step in command.Before)
            await client.Succeed(step);
        var scenario = new Scenario(server, client);
        var request = await command.Arrange(scenario);
        // Asked first: it also catches the player up.
        var before = (await client.Ask(new InventoryInfoRequest())).Item;

        // Read after the arrangement and the inventory request, since both may change the world
        // and would otherwise be blamed on the refusals.
        var untouched = await server.ReadWorld();
        // Tried in order, those of the command before those of the scenario. The request stands on
        // both sides of the comparison so that a failure shows which one it was.
        foreach (var (wrong, status, sender) in command.Refused.Concat(scenario.Refused))
            Assert.Equal((wrong, status), (wrong, await (sender ?? client).Refuse(wrong)));
        Assert.Equal(untouched, await server.ReadWorld());

        var answer = await client.Succeed(request, key: 1);
        var changed = await server.ReadWorld();
        Assert.NotEqual(untouched, changed);

        // The same key marks a repeat: the server must give the first answer again and not carry
        // out the request twice.
        Assert.Equal(answer, await client.Succeed(request, key: 1));
        Assert.Equal(changed, await server.ReadWorld());

        // A client that lost its connection repeats the request in the same way, so the stored
        // answer must outlive the connection.
        await using var reconnected = await server.Join();
        changed = await server.ReadWorld(); // The login is recorded.
        Assert.Equal(answer, await reconnected.Succeed(request, key: 1));
        Assert.Equal(changed, await server.ReadWorld());

        var after = (await reconnected.Ask(new InventoryInfoRequest())).Item;
        // Compares new totals, not differences: going from 5 coins to 3 must be told as 3. As
        // sets, order and repetition don't matter, but a missing total fails and so does one that
        // hasn't changed.
        var (totals, told) = (Changes(before, after).ToHashSet(), ItemsIn(request, answer).ToHashSet());
        Assert.True(totals.SetEquals(told), $"""
            These totals have changed: {string.Join(", ", totals)}
            The answer tells these: {string.Join(", ", told)}
            It tells them all once it has a field "repeated ItemParam item" and a row in ItemTable.cs.
            """);
    }

    [Fact]
    public void None_is_missing()
    {
        // Finds only non-public instance methods with the attribute, whose second parameter is the
        // request. DeclaredOnly keeps inherited handlers from being counted again in subclasses.
        var handled =
            from type in typeof(Feature).Assembly.GetTypes()
            from method in type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            let command = method.GetCustomAttribute<CommandAttribute>()
            where command != null
            select (command.Code, Request: method.GetParameters()[1].ParameterType);
        Assert.All(handled, command => Assert.Equal(command.Code, Commands.Of(command.Request).Code));

        // A deleted player can't ask a second time.
        var changing = handled.Select(command => command.Request.Name).Except([nameof(DeletePlayerCheatRequest)])
            .Where(name => !IsQuery(name));
        // Compares simple type names, so one case is enough for a request type.
        var missing = changing.Except(ChangingCommands.All.Select(command => command.RequestType.Name)).ToList();
        Assert.True(missing.Count == 0, $"Name in a subclass of ChangingCommands: {string.Join(", ", missing)}");
    }

    /// <summary>
    /// Looks only at commands that have a case, and so relies on None_is_missing to cover the
    /// handlers.
    /// </summary>
    [Fact]
    public void None_is_given_up_by_the_game_while_its_answer_may_still_come() =>
        Assert.All(ChangingCommands.All.Select(command => Commands.Of(command.RequestType)), command => Assert.True(
            command.SurvivesLostConnection || command.IsForDevelopers || IsQuery(command.Request!.Name),
            $"{command.Code} is given up."));

    /// <summary>Some draw what they tell, such as the deals of the day, and may be asked again.</summary>
    static bool IsQuery(string name) => Queries.Any(ending => name.EndsWith(ending, StringComparison.Ordinal));

    /// <summary>
    /// With 5 coins and 2 loaves before and only 3 coins after, this gives coins 3 and loaves 0. An
    /// item that is gone has no entry in the later list, so its zero is added here.
    /// </summary>
    static IEnumerable<ItemParam> Changes(IReadOnlyCollection<ItemParam> before, IReadOnlyCollection<ItemParam> after)
    {
        // Leaves the amount out of the key, or an item whose amount changed would also count as
        // gone.
        var held = after.Select(item => (item.InventoryGroupId, item.BalancingId)).ToHashSet();
        var gone = before.Where(item => !held.Contains((item.InventoryGroupId, item.BalancingId)));
        return after.Except(before).Concat(gone.Select(item => new ItemParam(item) { Amount = 0 }));
    }

    /// <summary>
    /// An answer without items counts as telling none, which is right only if no total has changed.
    /// </summary>
    static IEnumerable<ItemParam> ItemsIn(IMessage request, ByteString answer)
    {
        var type = Commands.Of(request.GetType()).Response!;
        return (Wire.Read(type, answer) as IPlayerItems)?.Item ?? [];
    }
}
