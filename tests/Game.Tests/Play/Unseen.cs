using Google.Protobuf;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>What of the game somebody has not met yet: its dialogs, and what one can ask the server for.</summary>
sealed class Unseen
{
    readonly HashSet<Type> views =
    [
        .. typeof(GameSetup).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(View)) && !type.IsAbstract),
    ];

    readonly HashSet<Command> commands =
        [.. Commands.All.Where(command => command is { Request: not null, IsForDevelopers: false })];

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
