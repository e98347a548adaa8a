using System.Net.WebSockets;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>Reads whole answers from a socket, in one buffer that grows with them.</summary>
sealed class FrameReader(WebSocket socket)
{
    /// <summary>The answer to no request, but it counts when a server sends too much.</summary>
    static readonly Response Unreadable = new() { SequenceNumber = int.MaxValue };

    byte[] buffer = new byte[16 << 10];

    /// <summary>Null when the server closes. Text frames are skipped.</summary>
    /// <exception cref="MalformedMessageException">A message is larger than any may be.</exception>
    public async Task<Response?> ReadAsync()
    {
        for (var length = 0; ;)
        {
            if (length == buffer.Length) Array.Resize(ref buffer, length * 2);
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), default);
            if (part.MessageType == WebSocketMessageType.Close) return null;
            length += part.Count;
            if (length > Wire.MaxSize) throw new MalformedMessageException("The server's message doesn't end.");
            if (!part.EndOfMessage) continue;
            if (part.MessageType == WebSocketMessageType.Binary) return Decode(length);
            length = 0;
        }
    }

    Response Decode(int length)
    {
        try
        {
            return Wire.Read<Response>(buffer.AsSpan(0, length));
        }
        catch (MalformedMessageException exception)
        {
            Log.Error<NetworkSender>($"A frame of {length} bytes was dropped: {exception.Message}");
            return Unreadable;
        }
    }
}
