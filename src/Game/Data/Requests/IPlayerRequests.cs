using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Requests;

/// <summary>
/// Asks the server for something that the player has pressed. What that brings flies up from there, and if it was
/// refused, that is where the player reads why.
/// </summary>
public interface IPlayerRequests
{
    /// <summary>Null if it was refused, or was lost on its way. Two equal requests are two wishes.</summary>
    /// <param name="windowPoint">The pointer's place, if none is given.</param>
    /// <param name="dropsPellets">Off for what is no reward, such as a refund.</param>
    /// <param name="isShared">For what can't be wanted twice: an equal one that is still on its way answers both.</param>
    Task<TResponse?> AskAsync<TResponse>(
        IRequest<TResponse> request, Vector2? windowPoint = null, bool dropsPellets = true, bool isShared = false)
        where TResponse : class, IMessage<TResponse>, new();

    Task<TResponse?> AskAsync<TResponse>(IRequest<TResponse> request, UiNode pressed)
        where TResponse : class, IMessage<TResponse>, new() => AskAsync(request, pressed.WindowBounds.Center);

    /// <summary>
    /// For what brings no reward, and is one wish however often it is pressed. Answers whether it was done; a refusal
    /// is read at the pointer.
    /// </summary>
    Task<bool> TryAsync<TResponse>(IRequest<TResponse> request) where TResponse : class, IMessage<TResponse>, new();

    /// <summary>The same for a request that a service has sent.</summary>
    /// <param name="windowPoint">Where a refusal is read, if not at the pointer.</param>
    Task<bool> TryAsync(Task request, Vector2? windowPoint = null);

    /// <summary>For a request that was sent otherwise, and has failed: the player reads why at the pointer.</summary>
    void ShowRefusal(Exception trouble);
}
