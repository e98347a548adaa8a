using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>Answers the chat's query. There are no rooms yet.</summary>
sealed class ChatFeature : Feature
{
    [Command(CommandCode.ChatInfo)]
    ChatInfoResponse List(Player player, ChatInfoRequest request) => new();
}
