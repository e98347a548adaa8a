using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Fishing.Spawning;

/// <summary>Asks for fresh fish until they have come.</summary>
sealed class FishRestocker : GameService
{
    Refresher Fish => field ??=
        new(() => Loop.RepeatUntilAnsweredAsync<FishRestocker>(Get<IFishingService>().GetFishingInfoAsync));

    public void GetFishingInfoInBackground()
    {
        if (Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Fishing))
            Guard.InBackground(Fish.RunAsync);
    }
}
