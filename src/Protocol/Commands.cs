using System.Collections.Frozen;

namespace Kestrel.Tidewood.Protocol;

/// <summary>All commands, found by code or by message. Their messages carry their names.</summary>
public static class Commands
{
    static readonly FrozenDictionary<CommandCode, Command> byCode = Enum.GetValues<CommandCode>()
        .Select(code => new Command(code, Message(code, "Request"), Message(code, "Response") ?? Message(code, "")))
        .Where(command => command.Request != null || command.Response != null)
        .ToFrozenDictionary(command => command.Code);

    static readonly FrozenDictionary<Type, Command> byMessage = byCode.Values
        .SelectMany(command => new[] { command.Request, command.Response }, (command, message) => (command, message))
        .Where(pair => pair.message != null)
        .ToFrozenDictionary(pair => pair.message!, pair => pair.command);

    public static IEnumerable<Command> All => byCode.Values;

    /// <summary>Null for a number that no command has.</summary>
    public static Command? Of(CommandCode code) => byCode.GetValueOrDefault(code);

    /// <summary>The command that a request, a response or a push belongs to.</summary>
    public static Command Of(Type message) => byMessage.GetValueOrDefault(message)
        ?? throw new ArgumentException($"{message.Name} travels only inside other messages.", nameof(message));

    /// <inheritdoc cref="Of(Type)"/>
    public static Command Of<TMessage>() => Of(typeof(TMessage));

    static Type? Message(CommandCode code, string ending)
    {
        var name = code == CommandCode.DeleteInboxMessage ? "DeleteInboxMessages" : code.ToString();
        return typeof(Commands).Assembly.GetType($"{typeof(Commands).Namespace}.{name}{ending}");
    }
}
