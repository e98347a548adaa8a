using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.Story;

namespace Kestrel.Tidewood.Game.Quests.Scenery;

/// <summary>A tap on a thing to find reports it. It vanishes when the server has answered.</summary>
sealed class QuestTaskVisualInteractByTapSystem : GameSystem
{
    readonly HashSet<QuestTaskVisual> reported = [];

    Query Tapped => World.With<InteractableInput>().With<QuestTaskVisual>();

    protected override void OnCreated() => Require(Tapped);

    protected override void Update(float delta)
    {
        if (Tapped.First?.Get<QuestTaskVisual>() is { } thing && reported.Add(thing))
            Guard.InBackground(() => FindQuestItemAsync(thing));
    }

    async Task FindQuestItemAsync(QuestTaskVisual thing)
    {
        var ((questId, questType), taskId, bit, config) = thing;
        var pointer = Get<IInputService>().PointerPosition;
        // The last find may end the quest, and the outro belongs after what is said about the find.
        using var hold = Get<AutomaticQuestInteractions>().Hold();
        try
        {
            await Get<IQuestService>().ProgressFindItemTaskAsync(questId, questType, taskId, bit);
        }
        finally
        {
            reported.Remove(thing);
        }
        Get<IAudioService>().Play("chime");
        if (thing.Item.DropPelletWhenFound)
            await Get<IFlyingRewardPelletService>().DropNonInventoryPelletAsync(config.Icon, 1, pointer);
        if (thing.Item.FoundConversation is not { } conversation) return;
        await Stage.Loop.Delay(thing.Item.DelaySeconds);
        await Get<IConversationService>().ShowConversationAsync(conversation);
    }
}
