using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Network;

public static class RequestFailures
{
    /// <summary>The server refused, or its answer never came: trouble to expect, and no mistake of ours.</summary>
    public static bool IsRequestFailure(this Exception exception) =>
        exception is NetworkException || exception.IsUnanswered();

    /// <summary>It may have been carried out all the same: the state after the next login tells.</summary>
    public static bool IsUnanswered(this Exception exception) =>
        exception is WebsocketConnectionLostException or TimeoutException;

    /// <summary>A broken line is no error of ours.</summary>
    public static void LogFailure<TSource>(this Exception exception)
    {
        if (exception.IsUnanswered()) Log.Warning<TSource>(exception.Message);
        else Log.Exception<TSource>(exception);
    }
}
