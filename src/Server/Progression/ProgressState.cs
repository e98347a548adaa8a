using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Progression;

/// <summary>How far the player has come.</summary>
sealed class ProgressState : IPlayerState
{
    public static string Domain => "progress";

    /// <summary>The parts of the game that have opened.</summary>
    public HashSet<Id<FeatureUnlockType>> Features { get; init; } = [];
}
