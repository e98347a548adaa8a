using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Guilds;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>Whether this lesson leads the player; or, turned round, whether it doesn't.</summary>
public sealed class ActiveTutorialGuidanceCondition : EventCondition
{
    public ActiveTutorialGuidanceCondition(Stage stage, int tutorialGuidance, bool guidanceHasToBeActive = true)
        : base(stage.Events, () => guidanceHasToBeActive
            == (stage.Tools.Get<ITutorialService>().CurrentlyActiveNonParallelGuidanceId == tutorialGuidance)) =>
        On<ActiveTutorialGuidanceChanged>();
}

/// <summary>Whether no lesson leads the player; or, turned round, whether one does. Waiting ones don't count.</summary>
public sealed class ActiveTutorialGuidancesCondition : EventCondition
{
    public ActiveTutorialGuidancesCondition(Stage stage, bool trueWhenTutorialActive = false)
        : base(stage.Events, () =>
            stage.Tools.Get<ITutorialService>().IsNonWaitingTutorialGuidanceActive == trueWhenTutorialActive) =>
        On<ActiveTutorialGuidanceChanged>();
}

/// <summary>Whether the player has had this lesson; or, turned round, whether it is still to come.</summary>
public sealed class FinishedTutorialGuidanceCondition : EventCondition
{
    public FinishedTutorialGuidanceCondition(Stage stage, int tutorialGuidance, bool shouldBeCompleted = true)
        : base(stage.Events, () =>
            stage.Tools.Get<ITutorialService>().IsTutorialGuidanceFinished(tutorialGuidance) == shouldBeCompleted) =>
        On<FinishedTutorialGuidancesUpdated>();
}

/// <summary>Whether the player has joined or founded a guild since somebody began to listen.</summary>
public sealed class StartFirstGuildTutorialGuidanceCondition(Stage stage) : AScriptableCondition
{
    IDisposable? subscription;
    bool isFirstGuildJoin;

    public override bool IsConditionTrue() => isFirstGuildJoin;

    public override bool CanConditionChange() => true;

    protected override void OnFirstConditionListenerAdded() =>
        subscription = stage.Events.AddListener<GuildJoinedEvent>(_ =>
        {
            isFirstGuildJoin = true;
            ConditionUpdated(true);
        });

    protected override void OnLastConditionListenerRemoved() => subscription?.Dispose();
}
