using System.Reflection;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Server;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>What of the game somebody has not met yet: its dialogs, and what one can ask the server for.</summary>
sealed class Unseen
{
    readonly HashSet<Type> views =
    [
        .. typeof(GameSetup).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(View))
            && type is { IsAbstract: false, IsNested: false } && !type.Namespace!.EndsWith(".Developer")),
    ];

    /// <summary>Those that the server answers.</summary>
    readonly HashSet<Command> commands =
    [
        .. from type in typeof(ServerOptions).Assembly.GetTypes()
           from method in type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)
           from attribute in method.CustomAttributes
           where attribute.AttributeType.Name == "CommandAttribute"
           select Commands.Of((CommandCode)attribute.ConstructorArguments[0].Value!)!
           into command
           where !command.IsForDevelopers
           select command,
    ];

    public Unseen(TestIsland island)
    {
        island.Events.AddListener<ViewOpenedEvent>(opened => views.Remove(opened.View.GetType()));
        island.Get<GameSetup>().Received<IMessage>(message => commands.Remove(Commands.Of(message.GetType())));
    }

    public override string ToString() => $"""
          never opened: {string.Join(", ", views.Select(view => view.Name).Order())}
          never asked for: {string.Join(", ", commands.Select(command => $"{command.Code}").Order())}
        """;
}
