namespace Kestrel.Tidewood.Engine.Core;

/// <summary>
/// Brings something up to date: one run at a time, and one more if somebody asked meanwhile. A run mustn't wait for
/// another one.
/// </summary>
/// <param name="gatherAsync">Waits before each run, so that it also serves those who ask until then.</param>
public sealed class Refresher(Func<Task> refreshAsync, Func<Task>? gatherAsync = null)
{
    Task current = Task.CompletedTask;

    public bool IsRunning { get; private set; }

    /// <summary>Somebody has asked since the run began: another one follows.</summary>
    public bool IsOutdated { get; private set; }

    /// <summary>
    /// Ends when nothing is outdated any more. A failure reaches all who wait, unless a later run makes up for it.
    /// </summary>
    public Task RunAsync()
    {
        IsOutdated = true;
        return IsRunning ? current : current = RunWhileWantedAsync();
    }

    async Task RunWhileWantedAsync()
    {
        IsRunning = true;
        using var _ = new DisposeAction(() => IsRunning = false);
        while (IsOutdated)
        {
            if (gatherAsync is not null) await gatherAsync();
            IsOutdated = false;
            try
            {
                await refreshAsync();
            }
            catch (Exception failure) when (IsOutdated)
            {
                Log.Warning<Refresher>(failure.ToString());
            }
        }
    }
}
