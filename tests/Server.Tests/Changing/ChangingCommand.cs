using Google.Protobuf;
using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Server.Tests.Changing;

/// <summary>A request that changes something, with the steps that make it possible for a new player.</summary>
sealed record ChangingCommand(Type RequestType, Func<Scenario, Task<IMessage>> Arrange)
{
    public ChangingCommand(IMessage request) : this(request.GetType(), _ => Task.FromResult(request)) { }

    /// <summary>Tells cases of one command apart.</summary>
    public string Case { get; init; } = "";

    /// <summary>Sent first, and must succeed.</summary>
    public IMessage[] Before { get; init; } = [];

    /// <summary>What is refused at the same moment, and why: foreign ids, wrong prices, too much.</summary>
    public Refusals Refused { get; } = [];

    public DesignData Design { get; init; } = TestDesign.Game;

    public string Name => $"{RequestType.Name} {Case}".TrimEnd();
}

sealed class Refusals : List<(IMessage Request, StatusCode Status, TestClient? Sender)>
{
    /// <param name="sender">Null = the player.</param>
    public void Add(IMessage request, StatusCode status, TestClient? sender = null) => Add((request, status, sender));
}

/// <summary>What a case can use to get to its request.</summary>
sealed class Scenario(TestServer server, TestClient player)
{
    public TestServer Server => server;
    public TestClient Player => player;

    /// <summary>Refusals that need what the scenario has found out. They are tried when it is arranged.</summary>
    public Refusals Refused { get; } = [];

    public void Wait(int seconds) => server.Time.Advance(TimeSpan.FromSeconds(seconds));
}

/// <summary>The changing commands of a feature. Every subclass is found and run.</summary>
abstract class ChangingCommands
{
    public static IReadOnlyList<ChangingCommand> All { get; } = [.. typeof(ChangingCommands).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(ChangingCommands)))
        .Select(type => (ChangingCommands)Activator.CreateInstance(type)!)
        .SelectMany(feature => feature.Cases.Select(command => command with { Design = feature.Design }))];

    /// <summary>A feature adds its own records with <see cref="TestDesign.With"/>.</summary>
    protected virtual DesignData Design => TestDesign.Game;

    protected abstract ChangingCommand[] Cases { get; }

    /// <summary>A case whose request needs an id that the server draws, another player or passing time.</summary>
    protected static ChangingCommand Arranged<TRequest>(Func<Scenario, Task<TRequest>> arrange)
        where TRequest : IMessage => new(typeof(TRequest), async scenario => await arrange(scenario));
}
