namespace Kestrel.Tidewood.Game.Network;

public static class RequestFailures
{
    /// <summary>The server refused, or its answer never came: trouble to expect, and no mistake of ours.</summary>
    public static bool IsRequestFailure(this Exception exception) =>
        exception is NetworkException or WebsocketConnectionLostException or TimeoutException;
}
