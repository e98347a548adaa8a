/*
 * Turns a written conversation into linked nodes. The constructor first makes one node per step,
 * handing each the characters of the step before, and then links every node to what follows it.
 * Playing starts at GetFirstConversationStepNode and goes on through each node's To, where the
 * player's level settles any gate.
 */
namespace Kestrel.Tidewood.Design.Quests.Conversations;

/// <summary>A conversation as it is played: each step knows who stands where, and what follows.</summary>
public sealed class ConversationGraph
{
    /// <summary>Two on each side.</summary>
    public const int CharacterSlots = 4;

    readonly ConversationType script;

    public ConversationGraph(ConversationType script)
    {
        this.script = script;
        List<ConversationStepNode> steps = [];
        foreach (var step in script.Steps)
            steps.Add(new(step, script.TextKey(steps.Count + 1), steps.LastOrDefault()?.Characters ?? []));
        // Must be set before the links are made, because Step looks nodes up here and a step may
        // lead to a later one.
        Steps = steps;
        for (var number = 1; number <= steps.Count; number++) steps[number - 1].To = After(number);
        StartNode = script.Gate is { } gate ? NodeOf(gate) : Step(1);
    }

    public string Name => script.Name;
    public bool ShouldBeOnTop => script.ShouldBeOnTop;
    public OverlayStyle OverlayStyle => script.OverlayStyle;
    public bool CanSkipConversation => script.CanSkipConversation;
    public IReadOnlyList<ConversationStepNode> Steps { get; }
    public ConversationContentBaseNode? StartNode { get; }

    public ConversationStepNode? GetFirstConversationStepNode(int playerLevel) =>
        StartNode?.GetConversationNode(playerLevel);

    /// <summary>
    /// Exactly two answers win over a gate, and a gate over Next.
    /// </summary>
    ConversationContentBaseNode? After(int number) => script.Steps[number - 1] switch
    {
        { Answers: [var first, var second] } => new BranchConditionNode(
            script.TextKey(number, "a"), script.TextKey(number, "b"), Step(first), Step(second)),
        { Gate: { } gate } => NodeOf(gate),
        var step => Step(step.Next ?? number + 1),
    };

    LevelGateConditionNode NodeOf(LevelGate gate) => new(gate.Level, Step(gate.LessThan), Step(gate.MoreOrEqualTo));

    /// <summary>
    /// Null ends the conversation: in a script of 3 steps, step 3 without Next asks for 4 and finds
    /// none, just as 0 does.
    /// </summary>
    ConversationStepNode? Step(int number) => Steps.ElementAtOrDefault(number - 1);
}
