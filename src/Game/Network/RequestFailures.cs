using System.Security.Authentication;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

public static class RequestFailures
{
    const int FirstPause = 2, LongestPause = 60;

    /// <summary>The server refused, or its answer never came: trouble to expect, and no mistake of ours.</summary>
    public static bool IsRequestFailure(this Exception exception) =>
        exception is NetworkException || exception.IsUnanswered();

    /// <summary>It may have been carried out all the same: the state after the next login tells.</summary>
    public static bool IsUnanswered(this Exception exception) =>
        exception is WebsocketConnectionLostException or TimeoutException;

    /// <summary>
    /// Sends a request until it is answered, with growing pauses. A refusal is an answer; a server in trouble has none.
    /// </summary>
    public static async Task RepeatUntilAnsweredAsync<TSource>(this GameLoop loop, Func<Task> sendAsync)
    {
        for (var pause = FirstPause;; pause = Math.Min(2 * pause, LongestPause))
        {
            try
            {
                await sendAsync();
                return;
            }
            catch (NetworkException refusal) when (refusal.StatusCode != StatusCode.InternalServerError)
            {
                Log.Exception<TSource>(refusal);
                return;
            }
            catch (Exception failure) when (failure.IsRequestFailure())
            {
                Log.Warning<TSource>($"Asking again in {pause} s: {failure.Message}");
                await loop.Delay(pause);
            }
        }
    }

    /// <summary>Asks again every few seconds for what no push tells. One that fails leaves all as it is.</summary>
    public static async Task KeepAskingAsync<TSource>(
        this GameLoop loop, double interval, Func<Task> askAsync, CancellationToken end)
    {
        while (true)
        {
            await loop.Delay(interval, end);
            try
            {
                await askAsync();
            }
            catch (Exception trouble) when (trouble.IsRequestFailure())
            {
                Log.Warning<TSource>(trouble.Message);
            }
        }
    }

    /// <summary>Somebody answers, but not the server that was asked for.</summary>
    public static bool IsRefusedCertificate(this Exception exception) =>
        exception is AuthenticationException || exception.InnerException?.IsRefusedCertificate() == true;

    /// <summary>A broken line is no error of ours.</summary>
    public static void LogFailure<TSource>(this Exception exception)
    {
        if (exception.IsUnanswered()) Log.Warning<TSource>(exception.Message);
        else Log.Exception<TSource>(exception);
    }
}
