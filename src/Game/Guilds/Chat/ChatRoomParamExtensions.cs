using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

static class ChatRoomParamExtensions
{
    extension(ChatMessageParam message)
    {
        public int CreationTime => (int)(message.CreationTimeMillis / 1000);

        public bool IsFrom(long player) => message.PlayerInfo?.PlayerId == player;

        public bool IsVisibleTo(long player) => !message.IsMuted || message.IsFrom(player);
    }

    extension(ChatRoomParam room)
    {
        public bool IsPrivate => room.RoomType == ChatRoomType.P2P;

        /// <summary>0 in the guild's rooms.</summary>
        public long PartnerId => room.IsPrivate ? room.PlayerInfo?.PlayerId ?? 0 : 0;

        public bool TryGetLastMessage(long player, [NotNullWhen(true)] out ChatMessageParam? lastMessage) =>
            (lastMessage = room.Messages.LastOrDefault(message => message.IsVisibleTo(player))) is not null;

        public int GetUnreadMessageCount(long player) => room.Messages.Count(message =>
            message.CreationTimeMillis > room.LastReadMillis && !message.IsMuted && !message.IsFrom(player));

        public string GetRoomName() => room.RoomType switch
        {
            ChatRoomType.Guild or ChatRoomType.GuildAdmin => room.GuildInfo?.GuildName,
            ChatRoomType.P2P => room.PlayerInfo?.PlayerName,
            _ => null,
        } ?? "";

        public LocalizerParams Title => room.RoomType switch
        {
            ChatRoomType.GuildAdmin => CreateText("chat.officers", CreateUnlocalizedPlainText(room.GetRoomName())),
            ChatRoomType.P2P => PlayerNames.ToText(room.GetRoomName()),
            _ => CreateUnlocalizedPlainText(room.GetRoomName()),
        };
    }
}
