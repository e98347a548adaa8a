using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.Steps;

/// <summary>A step by which a view appears or disappears. It sits on the view; lists make larger steps of it.</summary>
public abstract class ASceneAsyncHandler : Component
{
    /// <summary>
    /// Makes its first visible change before it returns, and ends with its animation. It can't be cancelled.
    /// </summary>
    public abstract Task ExecuteAsync();

    /// <summary>Puts the view into the step's starting pose.</summary>
    public virtual void Prepare() { }
}
