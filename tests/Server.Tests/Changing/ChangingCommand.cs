using Google.Protobuf;

namespace Kestrel.Tidewood.Server.Tests.Changing;

/// <summary>A request that a new player may make after the steps before it.</summary>
sealed record ChangingCommand(IMessage Request)
{
    /// <summary>Tells cases of one command apart.</summary>
    public string Case { get; init; } = "";

    public IMessage[] Before { get; init; } = [];

    /// <summary>What must be refused at the same moment: foreign ids, wrong prices, too much.</summary>
    public IMessage[] Wrong { get; init; } = [];

    public string Name => $"{Request.GetType().Name} {Case}".TrimEnd();
}

/// <summary>The changing commands of a feature. They are found by themselves.</summary>
abstract class ChangingCommands
{
    public static IReadOnlyList<ChangingCommand> All { get; } = [.. typeof(ChangingCommands).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(ChangingCommands)))
        .SelectMany(type => ((ChangingCommands)Activator.CreateInstance(type)!).Cases)];

    protected abstract ChangingCommand[] Cases { get; }
}
