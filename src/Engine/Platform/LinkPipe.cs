using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>A link has reached the running game.</summary>
public sealed record DeepLinkActivatedEvent(string Link) : IGameEvent;

/// <summary>The program was started once more, with or without a link.</summary>
public sealed record SecondStartEvent : IGameEvent;

/// <summary>Carries a link from a second start of the program to the one that runs on the same folder.</summary>
public sealed class LinkPipe(string dataFolder)
{
    const int MaxLength = 4096, ConnectTimeoutMs = 200;
    const PipeOptions Options = PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous;

    readonly string name =
        "tidewood-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(dataFolder)), 0, 8);

    /// <summary>The link may be empty. False if no game listens.</summary>
    public bool TryHandOver(string link, int timeoutMs = ConnectTimeoutMs)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", name, PipeDirection.Out, Options);
            pipe.Connect(timeoutMs);
            pipe.Write(Encoding.UTF8.GetBytes(link));
            return true;
        }
        catch (Exception exception) when (exception is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Sends an event for each link, until the game quits.</summary>
    public async Task ListenAsync(GameLoop loop, IEventsDispatcher events)
    {
        // A new pipe would replace that of a game that already runs on this folder.
        if (TryHandOver("", timeoutMs: 0)) return;
        using var pipe = new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte, Options);

        // No frame runs after quitting, so nothing else would remove the pipe's file.
        using var quitting = loop.Quitting.Register(pipe.Dispose);
        var buffer = new byte[MaxLength];
        while (true)
        {
            await pipe.WaitForConnectionAsync(loop.Quitting);
            var length = await pipe.ReadAtLeastAsync(buffer, MaxLength, throwOnEndOfStream: false, loop.Quitting);
            pipe.Disconnect();
            events.SendEvent(new SecondStartEvent());
            if (length > 0) events.SendEvent(new DeepLinkActivatedEvent(Encoding.UTF8.GetString(buffer, 0, length)));
        }
    }
}
