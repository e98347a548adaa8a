using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>Nobody talks yet.</summary>
sealed class ChatFeature : Feature
{
    [Command(CommandCode.ChatInfo)]
    ChatInfoResponse List(Player player, ChatInfoRequest request) => new();
}
