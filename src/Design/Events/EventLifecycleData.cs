using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;

namespace Kestrel.Tidewood.Design.Events;

/// <summary>How an event introduces itself and says goodbye. Intros play in the order of this list.</summary>
public sealed record EventLifecycleData : IRecord<EventLifecycleData>
{
    public Id<EventLifecycleData> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<EventType> Event { get; init; }

    public bool HasIntroPopup { get; init; } = true;

    /// <summary>The intro waits until the player is in a guild.</summary>
    public bool CheckPlayerInGuild { get; init; } = true;

    /// <summary>The intro waits until the player meets the event's requirements.</summary>
    public bool CheckRequirements { get; init; } = true;

    public bool ShowOnEventStarted { get; init; } = true;
    public bool ShowOnActiveTutorialGuidanceChanged { get; init; } = true;
    public bool ShowOnPlayerLevelUpProcessStatusChanged { get; init; } = true;

    public EventInfoDialogKind InfoDialog { get; init; }
    public EventIntro Guidance { get; init; }
    public Id<ConversationType>? OpeningConversation { get; init; }

    /// <summary>None = the event ends without a word.</summary>
    public Id<ConversationType>? DefaultOrQuestNotCompletedConversation { get; init; }

    /// <summary>Once this is finished, the event ends with <see cref="QuestCompletedConversation"/>.</summary>
    public Id<StoryQuestType>? QuestForEventComplete { get; init; }

    public Id<ConversationType>? QuestCompletedConversation { get; init; }

    /// <summary>The closing conversation, if there is one.</summary>
    public Id<ConversationType>? GetConversation(Func<Id<StoryQuestType>, bool> isFinished) =>
        QuestForEventComplete is { } quest && isFinished(quest)
            ? QuestCompletedConversation
            : DefaultOrQuestNotCompletedConversation;
}

public enum EventInfoDialogKind
{
    /// <summary>A button leads to the event.</summary>
    WithShowGuidance,

    /// <summary>Closing it leads to the event, if that has a place.</summary>
    GuidesOnClose,
}

public enum EventIntro
{
    Default,

    /// <summary>Shows the dialog of the event's bonuses.</summary>
    BuffEvent,

    /// <summary>Leaves the event unseen: that mark would unlock its island.</summary>
    MysteryIsland,
}
