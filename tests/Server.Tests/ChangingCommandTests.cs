using System.Reflection;
using Google.Protobuf;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>What holds for every command that changes something. A new command needs one more line here.</summary>
public class ChangingCommandTests
{
    static readonly ChangingCommand[] All =
    [
        new(new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = "music", Value = "0" } } })
        {
            Wrong = [new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = new('x', 1000) } } }],
        },
        new(TestDesign.AddCoins(5)),
        new(new SetShiftLevelCheatRequest { ShiftLevel = 3 }),
    ];

    public static TheoryData<string> Names => [.. All.Select(command => command.Name)];

    [Theory, MemberData(nameof(Names))]
    public async Task Changes_once_and_tells_every_total(string name)
    {
        var command = All.Single(command => command.Name == name);
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        foreach (var step in command.Before)
            await client.Succeed(step);

        var untouched = await server.ReadWorld();
        foreach (var wrong in command.Wrong)
            Assert.NotEqual(StatusCode.Ok, await client.Refuse(wrong));
        Assert.Equal(untouched, await server.ReadWorld());

        var before = (await client.Ask(new InventoryInfoRequest())).Item;
        var answer = await client.Succeed(command.Request, key: 1);
        var changed = await server.ReadWorld();
        Assert.NotEqual(untouched, changed);

        Assert.Equal(answer, await client.Succeed(command.Request, key: 1));
        await using var reconnected = await server.Join();
        Assert.Equal(answer, await reconnected.Succeed(command.Request, key: 1));
        Assert.Equal(changed, await server.ReadWorld());

        var after = (await reconnected.Ask(new InventoryInfoRequest())).Item;
        var gone = before.Where(item => !after.Any(left => IsSame(item, left))).Select(item => new ItemParam(item) { Amount = 0 });
        Assert.Equal(after.Except(before).Concat(gone).ToHashSet(), command.ItemsIn(answer).ToHashSet());
    }

    [Fact]
    public void None_is_missing()
    {
        var handled = typeof(Feature).Assembly.GetTypes()
            .SelectMany(type => type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            .Where(method => method.GetCustomAttribute<CommandAttribute>() != null)
            .Select(method => method.GetParameters()[1].ParameterType.Name);
        var changing = handled.Where(name =>
            !name.EndsWith("InfoRequest", StringComparison.Ordinal) && !name.EndsWith("StateRequest", StringComparison.Ordinal)
            && name is not (nameof(LoginRequest) or nameof(ServerTimeRequest)));
        Assert.Empty(changing.Except(All.Select(command => command.Request.GetType().Name)));
    }

    static bool IsSame(ItemParam one, ItemParam other) =>
        one.InventoryGroupId == other.InventoryGroupId && one.BalancingId == other.BalancingId;
}

/// <summary>A request that a new player may make after the steps before it.</summary>
sealed record ChangingCommand(IMessage Request)
{
    public IMessage[] Before { get; init; } = [];

    /// <summary>What must be refused at the same moment: foreign ids, wrong prices, too much.</summary>
    public IMessage[] Wrong { get; init; } = [];

    /// <summary>Tells cases of one command apart.</summary>
    public string Case { get; init; } = "";

    public string Name => $"{Request.GetType().Name} {Case}".TrimEnd();

    public IEnumerable<ItemParam> ItemsIn(ByteString answer)
    {
        var type = Commands.Of(Request.GetType()).Response!;
        return type.GetProperty("Item")?.GetValue(Wire.Read(type, answer)) as IEnumerable<ItemParam> ?? [];
    }
}
