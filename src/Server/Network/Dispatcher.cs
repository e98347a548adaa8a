using System.Reflection;
using Google.Protobuf;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Brings each request to the feature that handles it, and the answer back.</summary>
sealed class Dispatcher(
    ServerOptions options, Features features, Players players, Sessions sessions, Answers answers, Ledger ledger,
    News news)
{
    /// <summary>By command. Most commands aren't needed in one evening, so each is prepared when it first is.</summary>
    readonly Dictionary<int, Lazy<Handler>> handlers = (
        from feature in features.All
        from method in feature.GetType().GetMethods(BindingFlags.Instance | BindingFlags.NonPublic)
        let code = method.GetCustomAttribute<CommandAttribute>()?.Code
        where code < CommandCode.UndefinedCheat || code > CommandCode.UndefinedCheat && options.DeveloperMode
        select KeyValuePair.Create((int)code, new Lazy<Handler>(() => Handler.Of(feature, method)))).ToDictionary();

    public void Handle(Connection connection, Request request)
    {
        if (!handlers.TryGetValue(request.CommandId, out var handler))
            throw new Refused(StatusCode.CommandFailed);
        if (!connection.IsLoggedIn && request.CommandId != (int)CommandCode.Login)
            throw new Refused(StatusCode.DisconnectOutOfSync);

        CatchUp(connection.Player);
        var player = players[connection.Player];
        var response = ByteString.Empty;
        // Stands before whatever the handler has to tell.
        news.Add(() => Answer(connection, request, response));

        if (answers.Find(player, request) is { } earlier)
        {
            response = handler.Value.Renew(player, earlier);
            return;
        }
        response = handler.Value.Run(player, request.Data);
        if (ledger.Write())
            answers.Remember(player, request, response);
    }

    /// <summary>Once a second.</summary>
    public void CatchUpAll()
    {
        players.ForgetAbsent();
        foreach (var player in sessions.Players)
            CatchUp(player);
    }

    /// <summary>One feature that fails holds up neither the others nor the player.</summary>
    void CatchUp(long player)
    {
        foreach (var feature in features.All)
            try
            {
                if (players.Find(player) is { } found && feature.CatchUp(found))
                    ledger.Keep();
                else
                    players.Overlook();
            }
            catch (Exception e)
            {
                ledger.Undo();
                options.Log($"{feature.GetType().Name} can't catch up: {e}");
            }
    }

    static void Answer(Connection connection, Request request, ByteString response)
    {
        connection.IsLoggedIn = true;
        connection.KnowsState |= request.CommandId == (int)CommandCode.PlayerGameState;
        connection.Answer(request, StatusCode.Ok, response);
    }
}
