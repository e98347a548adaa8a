using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Deals;

static class DealUpdates
{
    /// <summary>Lets the server's clock pass the end of the deals, too.</summary>
    const float FirstPause = 1;

    /// <summary>Asks after a moment, and again until it is answered: the shelf stays empty otherwise.</summary>
    public static async Task<TResponse> AskForDealsAsync<TResponse>(this Stage stage, IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new()
    {
        var backoff = new Backoff();
        for (var pause = FirstPause; ; pause = backoff.NextPauseInSeconds())
        {
            await stage.Loop.Delay(pause);
            try
            {
                return await stage.Tools.Get<INetworkService>().SendNetworkMessageAsync(request);
            }
            catch (Exception failure) when (failure.IsRequestFailure())
            {
                if (failure is NetworkException) Log.Exception(typeof(DealUpdates), failure);
            }
        }
    }
}

/// <summary>Calls back when the player reaches a level that changes the number of deals.</summary>
sealed class DealUpdateListener(IBalancingDataService balancing, Action update)
{
    public void OnLevelUp(PlayerLevelUpEvent levelUp)
    {
        var steps = balancing.Current.DealSlotAmounts.SelectMany(amounts => amounts.PlayerLevels);
        if (steps.Any(step => step.PlayerLevel == levelUp.NewLevel)) update();
    }
}
