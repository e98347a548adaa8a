using Google.Protobuf;

namespace Kestrel.Tidewood.Game.Network;

static class MessageFields
{
    /// <summary>What a message has in the field of this name, be it one or a list. Nothing if it has none.</summary>
    public static IEnumerable<T> Field<T>(this IMessage message, string name) where T : IMessage =>
        message.Descriptor.FindFieldByName(name)?.Accessor.GetValue(message) switch
        {
            T one => [one],
            IEnumerable<T> several => several,
            _ => [],
        };
}
