using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Progression;

/// <summary>How far the player has come.</summary>
sealed class ProgressState : IPlayerState
{
    public static string Domain => "progress";

    /// <summary>The parts of the game that have opened.</summary>
    public HashSet<Id<FeatureUnlockType>> Features { get; init; } = [];
}

static class PlayerFeatures
{
    extension(Player player)
    {
        public bool HasFeature(Id<FeatureUnlockType> feature) => player.Get<ProgressState>().Features.Contains(feature);

        public void RequireFeature(Id<FeatureUnlockType> feature)
        {
            if (!player.HasFeature(feature)) throw new Refused(StatusCode.InvalidFeatureId);
        }
    }
}
