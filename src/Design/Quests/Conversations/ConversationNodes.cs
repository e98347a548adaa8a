namespace Kestrel.Tidewood.Design.Quests.Conversations;

/// <summary>A step, or a condition that chooses one.</summary>
public abstract class ConversationContentBaseNode
{
    /// <summary>The step that it leads to without the player's doing.</summary>
    public abstract ConversationStepNode? GetConversationNode(int playerLevel);
}

/// <summary>One speech bubble, with all who stand around it.</summary>
public sealed class ConversationStepNode : ConversationContentBaseNode
{
    /// <param name="before">The characters of the step that is written before it.</param>
    internal ConversationStepNode(ConversationStep step, string textKey, IReadOnlyList<CharacterAppearance> before)
    {
        var characters = (step.Characters ?? before).ToList();
        var place = characters.FindIndex(present => present.Character == step.Says?.Character);
        if (step.Says is not { } speaker) place = Math.Min(characters.Count, ConversationGraph.CharacterSlots - 1);
        else if (place >= 0) characters[place] = speaker;
        else
        {
            place = characters.Count;
            characters.Add(speaker);
        }

        Script = step;
        SpeechBubbleLocalizationKey = textKey;
        Characters = characters;
        FocusCharacterIndex = place;
    }

    /// <summary>Its style and its sounds.</summary>
    public ConversationStep Script { get; }

    public string SpeechBubbleLocalizationKey { get; }

    /// <summary>By slot: 0 and 2 are on the left, 1 and 3 on the right.</summary>
    public IReadOnlyList<CharacterAppearance> Characters { get; }

    /// <summary>The speaker's slot. A narrator's is an empty one, if there is any.</summary>
    public int FocusCharacterIndex { get; }

    /// <summary>None after the last step.</summary>
    public ConversationContentBaseNode? To { get; internal set; }

    /// <summary>The answers that follow its text, if any.</summary>
    public BranchConditionNode? Choice => To as BranchConditionNode;

    public override ConversationStepNode GetConversationNode(int playerLevel) => this;

    public ConversationStepNode? GetNextConversationStepNode(int playerLevel) => To?.GetConversationNode(playerLevel);

    /// <summary>Whether a tap may go on; a choice is only left through an answer.</summary>
    public bool CheckDialogSkippable() => Choice is null;
}

/// <summary>Two answers of the player.</summary>
public sealed class BranchConditionNode(
    string firstKey, string secondKey, ConversationStepNode? optionA, ConversationStepNode? optionB)
    : ConversationContentBaseNode
{
    public string FirstChoiceLocalizationKey => firstKey;
    public string SecondChoiceLocalizationKey => secondKey;

    public override ConversationStepNode? GetConversationNode(int playerLevel) => null;

    public ConversationStepNode? GetConditionNextNode(int choiceFollowerIndex) =>
        choiceFollowerIndex == 1 ? optionB : optionA;
}

public sealed class LevelGateConditionNode(
    int level, ConversationStepNode? lessThan, ConversationStepNode? moreOrEqualTo) : ConversationContentBaseNode
{
    public override ConversationStepNode? GetConversationNode(int playerLevel) =>
        playerLevel < level ? lessThan : moreOrEqualTo;
}
