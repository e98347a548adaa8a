using System.Net.WebSockets;
using Google.Protobuf;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>The two sockets of a client: one for its commands, one for pushes only.</summary>
sealed class Sockets(
    ServerOptions options, Turns turns, Pace pace, Dispatcher dispatcher, Sessions sessions, Tokens tokens)
{
    public void Map(IEndpointRouteBuilder routes)
    {
        routes.Map("/game/client", ServeGame);
        routes.Map("/client", ServeGame).RequireHost($"*:{UsualPorts.Game}");
        routes.Map("/notification/client", ServeNotifications);
        routes.Map("/client", ServeNotifications).RequireHost($"*:{UsualPorts.Notifications}");
    }

    Task ServeGame(HttpContext context) => Serve(context, ConnectionKind.Game, Handle);

    Task ServeNotifications(HttpContext context) => Serve(context, ConnectionKind.Notification, Ignore);

    async Task Serve(HttpContext context, ConnectionKind kind, Func<Connection, Request, Task> handle)
    {
        if (!context.WebSockets.IsWebSocketRequest || await tokens.Read(context) is not { } player)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        var connection = new Connection(socket, player);
        var caller = Caller.Of(context, player);
        try
        {
            await turns.Take(() =>
            {
                if (tokens.IsStillValid(context))
                {
                    sessions.Open(connection, kind);
                    context.Features.Get<Visit>()!.Player = connection;
                }
                else
                    connection.Close(WebSocketCloseStatus.NormalClosure, "token ended");
            });
            await connection.Run(async request =>
            {
                await pace.Keep(caller);
                // A client may ignore that it was closed, such as for a ban. What it sends then is dropped.
                if (!connection.IsClosing)
                    await handle(connection, request);
            });
        }
        finally
        {
            await turns.Take(() => sessions.End(connection, kind));
        }
    }

    async Task Handle(Connection connection, Request request)
    {
        try
        {
            var message = Dispatcher.Parse(request);
            await turns.Take(() => dispatcher.Handle(connection, request, message));
        }
        catch (Refused refused)
        {
            connection.Answer(request, refused.Status, refused.Response?.ToByteString() ?? ByteString.Empty);
        }
        catch (MalformedMessageException)
        {
            connection.Answer(request, StatusCode.InvalidData, ByteString.Empty);
        }
        catch (Exception e)
        {
            options.Log($"{(CommandCode)request.CommandId} failed: {e}");
            connection.Answer(request, StatusCode.InternalServerError, ByteString.Empty);
        }
    }

    static Task Ignore(Connection connection, Request request)
    {
        connection.Answer(request, StatusCode.CommandFailed, ByteString.Empty);
        return Task.CompletedTask;
    }
}
