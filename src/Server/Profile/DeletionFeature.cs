using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Players may have everything about them deleted, and have some days to think it over.</summary>
sealed class DeletionFeature(Clock clock, Players players) : Feature
{
    const int TimeToThink = 14 * 24 * 3600;

    public override bool CatchUp(Player player)
    {
        if (player.Profile.DeletionTime == 0 || player.Profile.DeletionTime > clock.Now)
            return false;
        players.Delete(player);
        return true;
    }

    [Command(CommandCode.StartGdprDeletion)]
    StartGdprDeletionResponse Start(Player player, StartGdprDeletionRequest request)
    {
        if (player.Profile.DeletionTime == 0)
            player.Profile.DeletionTime = clock.Now + TimeToThink;
        return new() { GdprDeletionTime = player.Profile.DeletionTime };
    }

    [Command(CommandCode.StopGdprDeletion)]
    StopGdprDeletionResponse Stop(Player player, StopGdprDeletionRequest request)
    {
        player.Profile.DeletionTime = 0;
        return new();
    }
}
