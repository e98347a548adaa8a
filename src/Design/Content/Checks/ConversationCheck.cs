/*
 * Walks through the conversations and reports steps that can't be staged or that lead nowhere. Run
 * tests a conversation's own gate, then takes each node of its ConversationGraph through three
 * checks: who stands there, which ways lead on, and the gate of the step. A mistake doesn't end
 * the walk, so one step can be reported several times. Steps are counted from 1 in messages and in
 * references, hence the index + 1.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Every step of a conversation can be shown, and leads to a step that exists.</summary>
static class ConversationCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var conversation in design.Conversations)
        {
            report.If(conversation.Steps.Count == 0, conversation, nameof(conversation.Name), "First node not found");
            CheckGate(conversation, conversation.Gate, "Start Node", report);
            foreach (var (index, node) in new ConversationGraph(conversation).Steps.Index())
            {
                CheckCharacters(design, conversation.Name, node, index + 1, report);
                CheckWaysOn(conversation, node.Script, report);
                CheckGate(conversation, node.Script.Gate, $"{index + 1}", report);
            }
        }
    }

    static void CheckCharacters(
        DesignData design, string name, ConversationStepNode node, int number, ContentReport report)
    {
        var step = node.Script;
        report.If(node.FocusCharacterIndex >= ConversationGraph.CharacterSlots, step, nameof(step.Says),
            $"Conversation {name} defines invalid focus character index ({node.FocusCharacterIndex}) at step {number}. "
            + "Focus character index needs to be between 0 and 3");
        // Counts how often each character occurs in this step; a count of 2 means that it stands
        // in two places.
        report.If(node.Characters.CountBy(each => each.Character).Any(each => each.Value > 1),
            step, nameof(step.Characters), "a character can only stand in one place");
        foreach (var (id, emotion, _) in node.Characters)
        {
            // An unknown id gives null and is reported, but the loop goes on to the emotion, so
            // the name below has to allow for null.
            var character = design.Characters.Find(id);
            report.If(character is null, step, nameof(step.Characters),
                $"Conversation {name} defines invalid character at step {number}. Please assign valid character.");
            report.If(emotion == CharacterEmotion.Greeting, step, nameof(step.Says),
                $"Conversation {name} uses character with invalid emotion ({emotion}) at step {number} "
                + $"for character {character?.Name}");
        }
    }

    static void CheckWaysOn(ConversationType conversation, ConversationStep step, ContentReport report)
    {
        var last = conversation.Steps.Count;
        // One flag for each way to go on. None at all is allowed, two or more would leave it open
        // which one counts.
        bool[] ways = [step.Next is not null, step.Answers.Count > 0, step.Gate is not null];
        report.If(ways.Count(isUsed => isUsed) > 1, step, nameof(step.Next), "choose one of next, answers and gate");
        // Unlike an answer, Next may be 0. With 5 steps, 0 to 5 pass, while -1 and 6 are reported;
        // null passes, as both comparisons are then false.
        report.If(step.Next < 0 || step.Next > last, step, nameof(step.Next), $"there is no step {step.Next}");
        report.If(step.Answers.Count is not (0 or 2) || step.Answers.Any(next => next < 1 || next > last),
            step, nameof(step.Answers), $"two steps from 1 to {last} belong here");
    }

    static void CheckGate(ConversationType conversation, LevelGate? gate, string place, ContentReport report)
    {
        if (gate is null) return;
        report.If(gate.Level <= 0, gate, nameof(gate.Level),
            $"Conversation {conversation.Name} LevelGateConditionNode {place} Level is {gate.Level}. "
            + "Should be more than 0.");
        // Both branches are tested alike, and may be 0 as Next may.
        foreach (var next in (int[])[gate.LessThan, gate.MoreOrEqualTo])
            report.If(next < 0 || next > conversation.Steps.Count,
                gate, nameof(gate.Level), $"there is no step {next}");
    }
}
