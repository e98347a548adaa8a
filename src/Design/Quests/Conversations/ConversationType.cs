using Kestrel.Tidewood.Design.Content;

namespace Kestrel.Tidewood.Design.Quests.Conversations;

/// <summary>What covers the island behind a conversation.</summary>
public enum OverlayStyle { DefaultBlackOverlay, NoOverlay, BottomTopOverlay }

public enum SpeechBubbleStyle { Default, Shouting, Thinking }

/// <summary>
/// A conversation as it is written. Steps count from 1; the text of step 2 is "conversations.NAME.2", its answers are
/// "conversations.NAME.2a" and "conversations.NAME.2b".
/// </summary>
public sealed record ConversationType : IRecord<ConversationType>, IHasTexts
{
    public Id<ConversationType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>In front of all dialogs, which stay in sight.</summary>
    public bool ShouldBeOnTop { get; init; }

    public OverlayStyle OverlayStyle { get; init; }
    public bool CanSkipConversation { get; init; } = true;

    /// <summary>Chooses the first step.</summary>
    public LevelGate? Gate { get; init; }

    public IReadOnlyList<ConversationStep> Steps { get; init; } = [];

    public IEnumerable<string> TextKeys => Steps.Index().SelectMany(each => each.Item.Answers.Count == 0
        ? (string[])[TextKey(each.Index + 1)]
        : [TextKey(each.Index + 1), TextKey(each.Index + 1, "a"), TextKey(each.Index + 1, "b")]);

    public string TextKey(int step, string answer = "") => $"{this.NameKey()}.{step}{answer}";
}

/// <summary>One speech bubble.</summary>
[Shorthand(nameof(Says))]
public sealed record ConversationStep
{
    /// <summary>The speaker, who comes in at the next free place if not there yet. None = a narrator.</summary>
    public CharacterAppearance? Says { get; init; }

    /// <summary>
    /// Who is there from now on: left, right, second left, second right. Without it, all stay as they were.
    /// </summary>
    public IReadOnlyList<CharacterAppearance>? Characters { get; init; }

    /// <summary>The step that follows, if not the next in the list; 0 ends the conversation.</summary>
    public int? Next { get; init; }

    /// <summary>The player chooses one of two answers; these are the steps that they lead to.</summary>
    public IReadOnlyList<int> Answers { get; init; } = [];

    /// <summary>Chooses the step that follows.</summary>
    public LevelGate? Gate { get; init; }

    public IReadOnlyList<string> Sounds { get; init; } = [];
    public SpeechBubbleStyle Style { get; init; }
    public double TextAppearanceSpeedMultiplier { get; init; } = 1;

    /// <summary>Seconds after the last letter before the player may go on.</summary>
    public double SkipDelay { get; init; }

    /// <summary>The characters are in their places at once.</summary>
    public bool SkipCharacterAndSpeechBubbleTransition { get; init; }

    /// <summary>No name is shown.</summary>
    public bool IsNarrator { get => field || Says is null; init; }
}

/// <summary>Leads to one of two steps by the player's level; 0 ends the conversation.</summary>
public sealed record LevelGate
{
    public int Level { get; init; }
    public int LessThan { get; init; }
    public int MoreOrEqualTo { get; init; }
}
