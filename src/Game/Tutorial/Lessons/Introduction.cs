using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>A lesson about something that has opened: somebody says a sentence, and an arrow leads there.</summary>
/// <param name="Id">Of the lesson: the level at which it comes, and two digits more.</param>
/// <param name="Name">Of its text.</param>
/// <param name="Find">What the player shall press.</param>
sealed record Introduction(int Id, string Name, Id<Character> Person, Func<GuidanceController, Signpost> Find)
{
    public int Level => Id / 100;

    /// <summary>Later the player has found it without help.</summary>
    public int LastLevel { get; init; } = Id / 100 + 2;

    /// <summary>The quest that uses it. Who has done that needs no introduction.</summary>
    public string? Quest { get; init; }

    /// <summary>What it takes beside the level.</summary>
    public IValue<bool>? Condition { get; init; }

    /// <summary>Whether the player knows it already.</summary>
    public Func<bool> IsKnown { get; init; } = () => false;

    /// <summary>What to press first, if that is needed.</summary>
    public Func<GuidanceController, Signpost> FindWay { get; init; } = _ => default;

    /// <summary>What comes once the player has followed.</summary>
    public Func<GuidanceController, Task> FollowUpAsync { get; init; } = _ => Task.CompletedTask;

    public bool IsObsolete(Toolbox tools) =>
        tools.Get<IPlayerService>().PlayerLevel.Current > LastLevel || IsKnown()
        || Quest is not null && tools.Get<IQuestService>().IsQuestFinished(
            tools.Get<IBalancingDataService>().Current.Quests[Quest].Id.Value, QuestType.DefaultQuest);

    public bool IsDue(Toolbox tools) =>
        tools.Get<IPlayerService>().PlayerLevel.Current >= Level && Condition?.Current != false
        && !tools.Get<ITutorialService>().IsTutorialGuidanceFinished(Id) && !IsObsolete(tools);
}
