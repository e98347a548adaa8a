using Google.Protobuf;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Brings a client's request to its handler, and the answer back. A repeated request runs once.</summary>
sealed class Dispatcher(
    Handlers handlers, Players players, AnswerStore answers, AnswerItems items, Database database, Outbox outbox)
{
    /// <summary>Call before the turn, so that nobody waits for a large request to be parsed.</summary>
    public static IMessage Parse(Request request) => Commands.Of((CommandCode)request.CommandId)?.Request is { } type
        ? Wire.Read(type, request.Data)
        : throw new Refused(StatusCode.CommandFailed);

    public void Handle(Connection connection, Request request, IMessage message)
    {
        var code = (CommandCode)request.CommandId;
        if (!handlers.Has(code))
            throw new Refused(StatusCode.CommandFailed);
        if (!connection.IsLoggedIn && code != CommandCode.Login)
            throw new Refused(StatusCode.DisconnectOutOfSync);

        var player = players[connection.Player];
        var command = Commands.Of(code)!;
        var response = ByteString.Empty;
        if (message is LoginRequest login)
            connection.TakesAllPushes = login.WantsPushesInOrder;
        // Queued first, so that the answer precedes the handler's pushes.
        outbox.Add(() => Answer(connection, request, response));
        response = answers.Find(player, request) is { } earlier
            ? Repeat(player, command, earlier)
            : Run(player, request, message);
    }

    ByteString Run(Player player, Request request, IMessage message)
    {
        var changesBefore = database.ChangeCount;
        var answer = handlers.Run(player, message);
        items.Fill(answer, player);
        var response = answer.ToByteString();
        if (database.ChangeCount != changesBefore && players.Exists(player.Id))
            answers.Remember(player, request, response);
        return response;
    }

    ByteString Repeat(Player player, Command command, ByteString earlier)
    {
        var answer = Wire.Read(command.Response!, earlier);
        items.Refresh(answer, player);
        return answer.ToByteString();
    }

    static void Answer(Connection connection, Request request, ByteString response)
    {
        connection.IsLoggedIn = true;
        // Who comes back on a visit keeps the state from before, and only asks for the items.
        connection.HasGameState |=
            (CommandCode)request.CommandId is CommandCode.PlayerGameState or CommandCode.InventoryInfo;
        connection.Answer(request, StatusCode.Ok, response);
    }
}
