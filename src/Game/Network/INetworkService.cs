using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>All requests to the game server go through here.</summary>
public interface INetworkService
{
    /// <summary>Whether the player is in: the state is applied, and requests are answered.</summary>
    IValue<bool> IsConnected { get; }

    /// <summary>Stays true once the player has been connected.</summary>
    bool IsFirstConnectionDone { get; }

    /// <summary>How many seconds the oldest request since then has waited for its answer; 0 without any.</summary>
    double LongestWait(double since);

    /// <summary>
    /// Asks the server. The caller goes on in the order in which answers and pushes arrive. Without a connection the
    /// request waits for the next one. If the connection is lost, it is sent again and still carried out once.
    /// </summary>
    /// <param name="request">Don't change it afterwards.</param>
    /// <param name="isShared">
    /// Takes the answer to an equal shared request that is still on its way. Not for what can be wanted twice.
    /// </param>
    /// <exception cref="NetworkException">The server refuses.</exception>
    /// <exception cref="WebsocketConnectionLostException">Only for <see cref="IFailsOnConnectionLoss"/>.</exception>
    /// <exception cref="TimeoutException">Only for <see cref="IFailsOnConnectionLoss"/>.</exception>
    Task<TResponse> SendNetworkMessageAsync<TResponse>(IRequest<TResponse> request, bool isShared = false)
        where TResponse : IMessage<TResponse>, new();

    /// <summary>
    /// For <see cref="IFailsOnConnectionLoss"/> when a dialog waits for the answer: asks again once the player is back.
    /// </summary>
    /// <exception cref="NetworkException">The server refuses.</exception>
    Task<TResponse> AskAcrossReconnectsAsync<TResponse>(IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new();
}
