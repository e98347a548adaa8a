using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island;

/// <summary>
/// Asks the server for what happens at a place of the island. What the player gains flies up from there, and if it was
/// refused, that is where the player reads why.
/// </summary>
sealed class IslandRequests : GameService
{
    /// <summary>Null if it was refused. Asked twice at once, it happens once.</summary>
    public async Task<TResponse?> AskAsync<TResponse>(IRequest<TResponse> request, Vector3 place)
        where TResponse : class, IMessage<TResponse>, new()
    {
        var point = Get<WorldCamera>().ToWindow(place).Point;
        try
        {
            var answer = await Get<INetworkService>().Send(request, isShared: true);
            var inventory = Get<IPlayerInventoryService>();
            var gains = inventory.ChangesBy(answer).Select(change => change.Gain).Where(gain => gain.Amount > 0);
            Get<IRewardPelletService>().Fly(point, gains, inventory.HoldBack);
            return answer;
        }
        catch (NetworkException refusal)
        {
            Log.Warning<IslandRequests>(refusal.Message);
            Get<IFloatingTextService>().ShowText(point, TextFor(refusal.StatusCode));
            return null;
        }
    }

    LocalizerParams TextFor(StatusCode refusal)
    {
        var key = $"refusals.{refusal}";
        var isKnown = Get<ILocalizationService>().Language.Current.Find(key) is not null;
        return LocalizerParams.CreateText(isKnown ? key : "refusals.other");
    }
}
