using Google.Protobuf;

namespace Kestrel.Tidewood.Protocol;

/// <summary>Reads what the other side sent: a whole message, or <see cref="MalformedMessageException"/>.</summary>
public static class Wire
{
    /// <summary>The most bytes that one frame may have.</summary>
    public const int MaxSize = 4 << 20;

    public static T Read<T>(ReadOnlySpan<byte> bytes) where T : IMessage, new() => Fill(new T(), bytes);

    public static T Read<T>(ByteString bytes) where T : IMessage, new() => Read<T>(bytes.Span);

    /// <summary>For a message whose type only its command tells.</summary>
    public static IMessage Read(Type message, ByteString bytes) =>
        Fill((IMessage)Activator.CreateInstance(message)!, bytes.Span);

    static T Fill<T>(T message, ReadOnlySpan<byte> bytes) where T : IMessage
    {
        if (bytes.Length > MaxSize)
            throw new MalformedMessageException($"{bytes.Length} bytes are too many for a message.");
        try
        {
            message.MergeFrom(bytes);
            return message;
        }
        // The parser runs off the end of the bytes when a record claims an impossible length.
        catch (Exception e) when (e is InvalidProtocolBufferException or IndexOutOfRangeException)
        {
            throw new MalformedMessageException($"The bytes are no {message.GetType().Name}.", e);
        }
    }
}

public sealed class MalformedMessageException(string message, Exception? cause = null) : Exception(message, cause);
