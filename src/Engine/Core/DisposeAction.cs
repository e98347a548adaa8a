namespace Kestrel.Tidewood.Engine.Core;

/// <summary>Runs an action once, when disposed.</summary>
public sealed class DisposeAction(Action undo) : IDisposable
{
    Action? undo = undo;

    public void Dispose()
    {
        var action = undo;
        undo = null;
        action?.Invoke();
    }
}
