using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Chat;

/// <summary>A room as one player sees it: one of the guild's two, or that with a partner.</summary>
sealed record ChatRoom(string Id, ChatRoomType Type, long? Guild = null, long? Partner = null)
{
    public static ChatRoom Of(Guild guild, ChatRoomType type) =>
        new(ChatRules.GuildRoomId(guild.Id, type == ChatRoomType.GuildAdmin), type, Guild: guild.Id);

    public static ChatRoom Between(Player player, long partner) =>
        new(ChatRules.PrivateRoomId(player.Id, partner), ChatRoomType.P2P, Partner: partner);
}

/// <summary>What a player has of the chat besides its messages.</summary>
sealed class ChatState : IPlayerState
{
    /// <summary>All rooms travel in one answer, which must fit the wire even when they are full.</summary>
    public const int MaxPartners = 30;

    public const int MaxMuted = 200;

    public static string Domain => "chat";

    /// <summary>Of the private rooms that are open; the one with the latest message last.</summary>
    public List<long> Partners { get; init; } = [];

    /// <summary>The same for those that the player has closed, but may come back to.</summary>
    public List<long> ClosedPartners { get; init; } = [];

    public HashSet<long> Muted { get; init; } = [];

    /// <summary>By room, in milliseconds.</summary>
    public Dictionary<string, long> LastRead { get; init; } = [];
    public HashSet<string> SilentRooms { get; init; } = [];

    public bool Knows(long partner) => Partners.Contains(partner) || ClosedPartners.Contains(partner);
}

/// <summary>The player has written this.</summary>
sealed record ChatMessageSent(ChatRoom Room, string Text) : Fact;
