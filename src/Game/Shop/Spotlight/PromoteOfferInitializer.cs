using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <summary>The step of each login that promotes an offer. It never fails.</summary>
sealed class PromoteOfferInitializer(Func<Task> promoteAsync)
{
    bool didExecuteOnce;

    /// <summary>Promotes only after a reconnect.</summary>
    public bool SkipFirstRun { get; init; }

    public bool ContinueWithoutWaiting { get; init; }

    public async Task InitializeAsync()
    {
        try
        {
            if (SkipFirstRun && !didExecuteOnce) didExecuteOnce = true;
            else if (ContinueWithoutWaiting) Guard.InBackground(promoteAsync);
            else await promoteAsync();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception<PromoteOfferInitializer>(failure);
        }
    }
}
