using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Progression.Runes;
using Kestrel.Tidewood.Game.Progression.SeasonPass;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>What makes a home island that runs by itself worth coming back to. Events introduce themselves.</summary>
static class GreaterThings
{
    public static void AddTo(GameSetup game, Introductions introductions)
    {
        introductions.Add(new(
            800, "library", Character.Isaura, at => at.FindBuilding(at.Design.BuildingGroups["library"]))
        {
            Quest = "requiredReading",
        });
        introductions.Add(new(1000, "season", Character.Odile, at => at.Control(UiElementType.SeasonHudButton))
        {
            Quest = "aLongerList",
            Condition = game.Get<ISeasonFestivalConditions>().IsSeasonFestivalActiveCondition(),
        });
        introductions.Add(new(1001, "tournament", Character.Kiko, at => at.FindPlace<PlayerTournamentBuildingTag>())
        {
            Quest = "smallPrint",
            Condition = game.Get<EventConditions>().IsEventActiveCondition(
                game.Options.Design.Events[new Id<EventType>(TournamentType.Player.Value)]),
        });
        introductions.Add(new(1500, "shrine", Character.Isaura, at => at.FindPlace<ShrineBuildingTag>())
        {
            Quest = "aControlledExperiment",
        });
        introductions.Add(new(3000, "top", Character.Odile, at => at.Control(UiElementType.QuestHudButton))
        {
            Quest = "theBeacon",
        });
    }
}
