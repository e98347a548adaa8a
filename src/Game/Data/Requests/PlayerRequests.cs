/*
 * Sends requests for the player and turns their failures into a short floating text at a point in
 * the window. AskAsync hands back the answer and TryAsync only whether it worked; both fix the
 * point first, start ExplainLongWaitAsync in the background and then await the work. Exceptions
 * that IsRequestFailure accepts end in ShowRefusal and become null or false, while others go on to
 * the caller. The calls share lastExplained, so several slow requests at once don't each show
 * their own text.
 */
using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Requests;

sealed class PlayerRequests : GameService, IPlayerRequests
{
    /// <summary>Seconds after which a player who waits for an answer is told that it will come.</summary>
    const double LongWait = 5;

    /// <summary>
    /// Loop time of the last text about a slow answer. Even with LongWait added, the starting value
    /// lies far below any loop time, so the first text is not held back.
    /// </summary>
    double lastExplained = double.MinValue;

    public async Task<TResponse?> AskAsync<TResponse>(
        IRequest<TResponse> request, Vector2? windowPoint, bool dropsPellets, bool isShared)
        where TResponse : class, IMessage<TResponse>, new()
    {
        // Read before the first await, because the pointer may be elsewhere by the time the answer
        // or the failure comes.
        var place = windowPoint ?? Get<IInputService>().PointerPosition;
        try
        {
            var sent = Get<INetworkService>().SendNetworkMessageAsync(request, isShared);
            Guard.InBackground(() => ExplainLongWaitAsync(sent, place));
            var answer = await sent;
            if (!dropsPellets) return answer;
            // Changes are looked up by the answer that brought them, and only gains become
            // pellets: from changes of -10 and +30, only the 30 flies.
            var inventory = Get<IPlayerInventoryService>();
            var gains = inventory.TakeChangesBy(answer).Select(change => change.ToItemTransaction())
                .Where(gain => gain.Amount > 0);
            Get<IFlyingRewardPelletService>().DropPellets(gains, place);
            return answer;
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            ShowRefusal(trouble, place);
            return null;
        }
    }

    public Task<bool> TryAsync<TResponse>(IRequest<TResponse> request)
        where TResponse : class, IMessage<TResponse>, new() =>
        TryAsync((Task)Get<INetworkService>().SendNetworkMessageAsync(request, isShared: true));

    public async Task<bool> TryAsync(Task request, Vector2? windowPoint = null)
    {
        var place = windowPoint ?? Get<IInputService>().PointerPosition;
        // The work is already running here. The watch only observes it and leaves its failure to
        // the await below.
        Guard.InBackground(() => ExplainLongWaitAsync(request, place));
        try
        {
            await request;
            return true;
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            ShowRefusal(trouble, place);
            return false;
        }
    }

    public void ShowRefusal(Exception trouble) => ShowRefusal(trouble, Get<IInputService>().PointerPosition);

    /// <summary>Without a connection, the player sees as much.</summary>
    /// <param name="work">
    /// Has just begun. It may also wait for the player, as a question does. Only an answer's time counts.
    /// </param>
    async Task ExplainLongWaitAsync(Task work, Vector2 windowPoint)
    {
        var (network, start) = (Get<INetworkService>(), Loop.Now);
        await Loop.Until(() => work.IsCompleted || network.LongestWait(since: start) >= LongWait);
        // Stays silent if the work is done, the connection is gone, or a text came less than
        // LongWait ago: after one at 100, the next can show from 105. A watch that is silenced
        // here ends and does not try again.
        if (work.IsCompleted || !network.IsConnected.Current || Loop.Now < lastExplained + LongWait) return;
        lastExplained = Loop.Now;
        Get<IFloatingTextService>().ShowText(windowPoint, LocalizerParams.CreateText("refusals.slow"));
    }

    void ShowRefusal(Exception trouble, Vector2 windowPoint)
    {
        Log.Warning<PlayerRequests>(trouble.Message);

        // What got no answer may have been done all the same.
        Get<IFloatingTextService>().ShowText(windowPoint, trouble is NetworkException refusal
            ? TextFor(refusal.StatusCode)
            : LocalizerParams.CreateText("refusals.unanswered"));
    }

    LocalizerParams TextFor(StatusCode refusal)
    {
        // The status code's name is part of the key. A code without a text in the current language
        // gets the general one, so the player never sees a bare key.
        var key = $"refusals.{refusal}";
        var isKnown = Get<ILocalizationService>().Language.Current.Find(key) is not null;
        return LocalizerParams.CreateText(isKnown ? key : "refusals.other");
    }
}
