using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Inbox;

/// <summary>A message for a player's inbox. Title and body are the protocol's records named after its type.</summary>
sealed record Letter(InboxMessageType Type)
{
    public IMessage? Title { get; init; }
    public IMessage? Body { get; init; }

    /// <summary>What a claim grants. A negative amount is a loss.</summary>
    public IReadOnlyList<ItemTransaction> Attachments { get; init; } = [];

    /// <summary>A letter that says the game's texts KEY.title and KEY.text.</summary>
    /// <param name="name">Of the player or the guild that it is about.</param>
    public static Letter FromTexts(string key, string name = "") => new(InboxMessageType.CompensationMessage)
    {
        Title = new InboxMessageCompensationTitleParam
        {
            CompensationType = CompensationType.TextIsLocaKey, HardCodedText = $"{key}.title",
        },
        Body = new InboxMessageCompensationBodyParam
        {
            CompensationType = CompensationType.TextIsLocaKey, HardCodedText = $"{key}.text", Name = name,
        },
    };
}
