using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>A lesson: a guidance that comes by itself, once for each player.</summary>
/// <param name="Id">What the server remembers. Never give an old one to another lesson.</param>
public sealed record TutorialGuidance(int Id, Guidance TutorialLogic)
{
    /// <summary>When it comes; at once if there are none.</summary>
    public ConditionList StartingConditions { get; init; } = ConditionList.All();

    /// <summary>When there is no need for it: it then counts as finished.</summary>
    public ConditionList ObsolescenceConditions { get; init; } = ConditionList.Any();

    /// <summary>Runs beside everything else, and never leads the player.</summary>
    public bool IsParallel { get; init; }

    /// <summary>
    /// Only waits for something, and shows nothing meanwhile: like a parallel one, it holds nobody back.
    /// </summary>
    public bool IsWaitingTutorialGuidance { get; init; }

    /// <summary>The tutorial is completed when this one is.</summary>
    public bool CompletesTutorial { get; init; }

    /// <summary>Asked when it has run: whether it is to come again, and doesn't count as finished yet.</summary>
    public Func<bool> IsPutOff { get; init; } = () => false;

    public bool IsReadyToStart => StartingConditions.IsConditionTrue();

    public bool IsObsolete => ObsolescenceConditions.IsConditionTrue();
}

public static class TutorialSetup
{
    /// <summary>Adds a lesson. Earlier ones come first when several are due.</summary>
    public static void Lesson(this GameSetup game, TutorialGuidance lesson) => game.Add(lesson);
}
