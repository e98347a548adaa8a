/*
 * Compares the stage's active scene with a name, and does so again on each
 * ActiveSceneChangedEvent.
 */
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Conditions;

/// <summary>True while <see cref="Stage.ActiveScene"/> has exactly this name.</summary>
public sealed class ActiveSceneCondition : EventCondition
{
    readonly string sceneName;

    public ActiveSceneCondition(Stage stage, string sceneName)
        : base(stage.Events, () => stage.ActiveScene == sceneName)
    {
        this.sceneName = sceneName;
        // Without a source CanConditionChange would be false, and AddConditionUpdatedListener
        // would ignore its callers.
        On<ActiveSceneChangedEvent>();
    }

    public override string ToString() => $"{sceneName}-SceneActiveCondition";
}
