using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island;

/// <summary>
/// Asks the server for what happens at a place of the island. The same again is no second wish while the answer is
/// still on its way.
/// </summary>
sealed class IslandRequests : GameService
{
    /// <summary>Null if it was refused.</summary>
    public Task<TResponse?> AskOnceAsync<TResponse>(
        IRequest<TResponse> request, Vector3 place, bool dropsPellets = true)
        where TResponse : class, IMessage<TResponse>, new() => Get<IPlayerRequests>()
            .AskAsync(request, Get<WorldCamera>().ToWindow(place).Point, dropsPellets, isShared: true);
}
