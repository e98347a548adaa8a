using System.Net.WebSockets;
using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>The server has refused a request; nothing has changed there.</summary>
public sealed class NetworkException(CommandCode command, StatusCode status, IMessage? response = null)
    : Exception($"{command} failed with status {status}")
{
    public CommandCode CommandCode => command;

    public StatusCode StatusCode => status;

    /// <summary>Few refusals say more than their status.</summary>
    public IMessage? Response => response;
}

/// <summary>There is no connection any more, or none came about.</summary>
public sealed class WebsocketConnectionLostException(string message, Exception? cause = null)
    : Exception(message, cause)
{
    /// <summary>The status of a refused upgrade.</summary>
    public int HttpStatus { get; init; }

    public WebSocketCloseStatus? CloseStatus { get; init; }

    public string? CloseMessage { get; init; }

    /// <summary>The player has logged in elsewhere.</summary>
    public bool IsSessionReplaced => CloseStatus == (WebSocketCloseStatus)4500 && CloseMessage == "session replaced";

    /// <summary>As the player has asked for.</summary>
    public bool IsPlayerDeleted => CloseMessage == "player deleted";
}
