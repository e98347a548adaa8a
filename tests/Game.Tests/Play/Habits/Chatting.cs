/*
 * Serves a social quest first, then chats on a schedule. Act opens the community dialog while a
 * JoinSocial task is there and returns at once; otherwise it waits for the visit in next, writes
 * to the guild, and with more than one member also writes to a mate and closes that room again.
 * Both ways of writing end in TryWrite, and TryClose relies on the private room that
 * TryWriteToMate has just used.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Guilds.Chat.Rooms;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Writes to the guild and to one of its members now and then, and looks for other players when a quest asks for that.
/// </summary>
sealed class Chatting : IHabit
{
    const int VisitsBetween = 10;

    /// <summary>
    /// Moved on from the visit on which the habit acted, not from the one planned: acting on visit
    /// 8 makes 18 the next.
    /// </summary>
    int next = 6;

    public bool Act(Islander player)
    {
        if (player.Tasks.Any(open => open.Task.Kind == QuestTaskKind.JoinSocial))
        {
            // The task returned by Start is dropped, because the dialog has to stay open while the
            // lines below press its button.
            var community = new CommunityDialog();
            _ = player.Island.Start(() => player.Get<IUiStackingService>().AskAsync(community));
            player.See<CommunityDialog>();
            player.Press(community.FindControl("leaderboard.button"));
            player.LookUp();
            return true;
        }
        if (player.TimesByHand == 0 || player.Visits < next || !player.Get<IGuildService>().IsPlayerInGuild)
            return false;
        // Set before the attempts, so a failed chat also waits ten visits.
        next = player.Visits + VisitsBetween;
        player.TryByHand("chat", () => TryWriteToGuild(player));
        // An unknown guild gives null here, which compares as false. TryClose runs only after a
        // message was written.
        if (player.Get<IGuildService>().CurrentGuild?.MemberCount > 1)
            player.TryByHand("private chat", () => TryWriteToMate(player) && TryClose(player));
        return true;
    }

    static bool TryWriteToGuild(Islander player)
    {
        player.Press("chat.title");
        player.Press(player.See<ChatPanel>()?.Find<ChatRoomCellView>());
        return TryWrite(player, "Good morning, everybody");
    }

    static bool TryWriteToMate(Islander player)
    {
        // The guild's details are requested before its dialog opens and a row of another member is
        // looked for.
        player.Do(player.Get<IGuildService>().GetGuildInfoAsync);
        player.Open(new GuildDialog());
        player.Press(player.SeeRow<GuildMemberCellView>(row => !row.Item.IsOwnPlayer));
        player.Press(player.See<OpenPlayerToPlayerChatButton>());
        return TryWrite(player, "How are the sheep?");
    }

    /// <summary>
    /// The field is looked up before typing, so that its own text can be judged after Enter. With
    /// no field found the result is false.
    /// </summary>
    static bool TryWrite(Islander player, string text)
    {
        player.Hand.RunFor(1);
        var field = player.Hand.Find<TextField>();
        player.Hand.Type(text);
        player.Hand.Press(Key.Enter);
        player.Hand.RunFor(1);
        player.LookUp();
        return field is { Text: "" };
    }

    static bool TryClose(Islander player)
    {
        // Counted before the room is closed, as success means fewer rooms than this.
        var rooms = player.Get<IChatService>().GetAllChatRooms().Count;
        player.Press("chat.title");
        player.Press(player.SeeRow<ChatRoomCellView>(room => room.Item.IsPrivate)?.Find<SignButton>());
        player.Press(player.See<ChatRoomContextMenu>()?.FindControl("chat.close.yes"));
        player.Press(player.See<CloseChatRoomConfirmationDialog>()?.FindControl("chat.close.yes"));
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Get<IChatService>().GetAllChatRooms().Count < rooms;
    }
}
