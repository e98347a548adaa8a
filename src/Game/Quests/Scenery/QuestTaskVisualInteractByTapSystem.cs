using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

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
        ShowProgress(thing, pointer);
        if (thing.Item.DropPelletWhenFound)
            await Get<IFlyingRewardPelletService>().DropNonInventoryPelletAsync(config.Icon, 1, pointer);
        if (thing.Item.FoundConversation is not { } conversation) return;
        await Stage.Loop.Delay(thing.Item.DelaySeconds);
        await Get<IConversationService>().ShowConversationAsync(conversation);
    }

    /// <summary>It may be found before its giver has asked for it, and must not seem lost.</summary>
    void ShowProgress(QuestTaskVisual thing, Vector2 pointer)
    {
        var quests = Get<IQuestService>().DefaultQuests;
        if (!quests.TryGetQuestParam(thing.QuestId.QuestId, out var quest)) return;
        var design = Get<IBalancingDataService>().Current;
        var task = quests.TryGetQuestDetailsViewData(quest)?.TaskData.FirstOrDefault(
            shown => design.TryGetQuestTaskConfigData(shown.QuestTaskBalancing) == thing.Config);
        if (task is not null)
            Get<IFloatingTextService>().ShowText(pointer, LocalizerParams.CreateText(
                "questBook.found", task.Description, task.CurrentAmount, task.TargetAmount));
    }
}
