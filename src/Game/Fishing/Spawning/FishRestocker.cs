using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Fishing.Spawning;

/// <summary>Asks for fresh fish: one request at a time, repeated after a failure with growing pauses.</summary>
sealed class FishRestocker : GameService
{
    const float FirstPause = 2, LongestPause = 60;

    bool isWanted, isAsking;

    public void GetFishingInfoInBackground()
    {
        isWanted = Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Fishing);
        if (!isAsking) Guard.InBackground(AskAsync);
    }

    async Task AskAsync()
    {
        isAsking = true;
        var pause = FirstPause;
        while (isWanted)
        {
            isWanted = false;
            try
            {
                await Get<IFishingService>().GetFishingInfoAsync();
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Log.Warning<FishRestocker>($"No fresh fish, asking again in {pause} s: {failure.Message}");
                isWanted = true;
                await Loop.Delay(pause);
                pause = Math.Min(2 * pause, LongestPause);
            }
        }
        isAsking = false;
    }
}
