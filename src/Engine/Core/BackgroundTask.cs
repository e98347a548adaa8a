namespace Kestrel.Tidewood.Engine.Core;

/// <summary>Work that nobody waits for, such as opening a dialog. While it runs, it isn't started again.</summary>
public sealed class BackgroundTask
{
    Task current = Task.CompletedTask;

    public void StartUnlessRunning(Func<Task> work)
    {
        if (current.IsCompleted) Guard.InBackground(() => current = work());
    }
}
