using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Buildings;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>What the player does with the people of other islands.</summary>
static class Neighbours
{
    public static void AddTo(GameSetup game, Introductions introductions)
    {
        var isInGuild = new GuildConditions(game.Stage.Tools, game.Stage.Events).PlayerInGuildCondition();
        introductions.Add(new(700, "guild", Character.Teo, at => at.Control(UiElementType.GuildHudButton))
        {
            Quest = "aCrewOfYourOwn", IsKnown = () => game.Get<IGuildService>().IsPlayerInGuild,
        });
        introductions.Add(new(701, "beaconRock", Character.Teo, at => at.FindPlace<GuildLighthouseTag>())
        {
            Condition = ConditionList.All(new StartFirstGuildTutorialGuidanceCondition(game.Stage), isInGuild),
            LastLevel = int.MaxValue,
        });
        introductions.Add(new(702, "chat", Character.Kiko, at => at.Control(UiElementType.ChatHudButton))
        {
            Condition = new EventCondition(game.Stage.Events, () => HasMessageFrom(player: false)),
            IsKnown = () => HasMessageFrom(player: true),
        });
        introductions.Add(new(703, "ranks", Character.Odile, at => at.Control(UiElementType.LeaderboardHudButton))
        {
            Quest = "overTheWater",
        });
        introductions.Add(new(
            901, "guildProjects", Character.Teo, at => at.Control(UiElementType.GuildProjectsHudButton))
        {
            Quest = "allHands", Condition = isInGuild,
        });

        // An empty chat teaches nothing.
        bool HasMessageFrom(bool player) => game.Get<IChatService>().GetAllChatRooms()
            .SelectMany(room => room.Messages)
            .Any(said => (said.PlayerInfo?.PlayerId == game.Get<IPlayerService>().PlayerId.Current) == player);
    }
}
