namespace Kestrel.Tidewood.Protocol;

/// <summary>All commands, found by code or by message. Their messages carry their names.</summary>
public static class Commands
{
    static readonly Dictionary<CommandCode, Command> byCode = [];
    static readonly Dictionary<Type, Command> byMessage = [];

    static Commands()
    {
        foreach (var code in Enum.GetValues<CommandCode>())
        {
            // One command has its messages in the plural.
            var name = code == CommandCode.DeleteInboxMessage ? "DeleteInboxMessages" : code.ToString();
            var command = new Command(code, Message(name + "Request"), Message(name + "Response") ?? Message(name));
            if (command.Request != null)
                byMessage[command.Request] = byCode[code] = command;
            if (command.Response != null)
                byMessage[command.Response] = byCode[code] = command;
        }
    }

    public static IEnumerable<Command> All => byCode.Values;

    /// <summary>Null for a number that no command has.</summary>
    public static Command? Of(CommandCode code) => byCode.GetValueOrDefault(code);

    /// <summary>The command that a request, a response or a push belongs to.</summary>
    public static Command Of(Type message) => byMessage.GetValueOrDefault(message)
        ?? throw new ArgumentException($"{message.Name} travels only inside other messages.", nameof(message));

    /// <inheritdoc cref="Of(Type)"/>
    public static Command Of<TMessage>() => Of(typeof(TMessage));

    static Type? Message(string name) => typeof(Commands).Assembly.GetType($"{typeof(Commands).Namespace}.{name}");
}
