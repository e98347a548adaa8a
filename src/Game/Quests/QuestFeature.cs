/*
 * Registers the quest services and connects them to what the server sends. The quests in the game
 * state replace what is known, while pushed ones are added to it, and both go through the same
 * QuestService. The feature also has the guidances of the tasks checked, places the button of the
 * quest book and adds the gallery scenes.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Quests.Givers;
using Kestrel.Tidewood.Game.Quests.Scenery;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>What the player is asked to do: the story in the quest book, and the day's errands.</summary>
sealed class QuestFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // Kept in a variable because the two handlers for server data below pass their quests to
        // it.
        var quests = game.Service(new QuestService());
        game.Service(new DefaultQuestImpl());
        game.Service(new DefaultQuestDataHandler());
        game.Service(new AutomaticQuestInteractions());
        game.Service(new QuestGiverSpawner());
        game.Service(new QuestTaskVisualSpawner());
        game.Service(new DailyQuestImpl());
        game.Service(new QuestTaskConfigUtils(game.All<Guidance>()));
        game.Service(new QuestConditions());
        game.CheckGuidances();

        game.GameState(GameStateStep.Quests, state =>
            Guard.Run(() => quests.UpdateQuestsByType(state.Quest, QuestUpdateMethod.Replacement)));
        // Additive, so that a push may name a few quests without being taken for the whole list.
        game.Push<QuestUpdateResponse>(push => quests.UpdateQuestsByType(push.Quest, QuestUpdateMethod.Additive));

        game.Hud(HudPlace.LeftRail, 10, () => new QuestBookButton(),
            () => game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.QuestBook));
        QuestScenes.AddTo(game);
    }
}
