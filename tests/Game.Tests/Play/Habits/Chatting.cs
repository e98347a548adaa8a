using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Guilds.Chat.Rooms;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Writes to the guild now and then, and looks for other players when a quest asks for that.</summary>
sealed class Chatting : IHabit
{
    const int VisitsBetween = 10;

    int next = 6;

    public bool Act(Islander player)
    {
        if (player.Tasks.Any(open => open.Task.Kind == QuestTaskKind.JoinSocial))
        {
            var community = new CommunityDialog();
            _ = player.Island.Start(() => player.Get<IUiStackingService>().AskAsync(community));
            player.See<CommunityDialog>();
            player.Press(community.FindControl("leaderboard.button"));
            player.LookUp();
            return true;
        }
        if (player.TimesByHand == 0 || player.Visits < next || !player.Get<IGuildService>().IsPlayerInGuild)
            return false;
        next = player.Visits + VisitsBetween;
        player.TryByHand("chat", () => TryWrite(player));
        return true;
    }

    static bool TryWrite(Islander player)
    {
        player.Press("chat.title");
        player.Press(player.See<ChatPanel>()?.Find<ChatRoomCellView>());
        player.Hand.RunFor(1);
        var field = player.Hand.Find<TextField>();
        player.Hand.Type("Good morning, everybody");
        player.Hand.Press(Key.Enter);
        player.Hand.RunFor(1);
        player.LookUp();
        return field is { Text: "" };
    }
}
