using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Progression.Unlocks;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

static class GuildLock
{
    /// <summary>Warns that the attempt has failed, if guilds aren't open to the player yet.</summary>
    public static bool StopsGuildAction(this IFeatureUnlockService features, string attempt)
    {
        if (features.IsFeatureUnlocked(FeatureUnlockType.Guild)) return false;
        Log.Warning<GuildService>($"{attempt} Guild Feature has not been unlocked yet.");
        return true;
    }
}
