using System.Reflection;
using Google.Protobuf;

namespace Kestrel.Tidewood.Game.Network;

static class MessageFields
{
    const BindingFlags AnyCase = BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase;

    /// <summary>What a message has in the field of this name, be it one or a list. Nothing if it has none.</summary>
    public static IEnumerable<T> Field<T>(this IMessage message, string name) =>
        // Not by the message's descriptor: building those would hold up the start.
        message.GetType().GetProperty(name, AnyCase)?.GetValue(message) switch
        {
            T one => [one],
            IEnumerable<T> several => several,
            _ => [],
        };
}
