using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Players may have everything about them deleted, and have some days to change their mind.</summary>
sealed class DeletionFeature(Clock clock, Players players, Schedule schedule) : Feature
{
    const string DeleteJob = "deletePlayer";
    const int GracePeriod = 14 * 24 * 3600;

    [Command(CommandCode.StartGdprDeletion)]
    StartGdprDeletionResponse Start(Player player, StartGdprDeletionRequest request)
    {
        if (player.Profile.DeletionTime == 0)
            DeleteAt(player, clock.Now + GracePeriod);
        return new() { GdprDeletionTime = player.Profile.DeletionTime };
    }

    [Command(CommandCode.StopGdprDeletion)]
    StopGdprDeletionResponse Stop(Player player, StopGdprDeletionRequest request)
    {
        Cancel(player);
        return new();
    }

    /// <summary>As a job, so that the answer leaves before the connection is closed.</summary>
    [Command(CommandCode.DeletePlayerCheat)]
    DeletePlayerCheatResponse DeleteNow(Player player, DeletePlayerCheatRequest request)
    {
        DeleteAt(player, clock.Now);
        return new();
    }

    /// <summary>The player goes at once if the time has passed, and stays if it is 0.</summary>
    [Command(CommandCode.UpdateGdprDeletionTimeCheat)]
    UpdateGdprDeletionTimeCheatResponse SetTime(Player player, UpdateGdprDeletionTimeCheatRequest request)
    {
        if (request.GdprDeletionTime < 0) throw new Refused(StatusCode.InvalidTimeAmount);
        if (request.GdprDeletionTime == 0) Cancel(player);
        else DeleteAt(player, request.GdprDeletionTime);
        return new() { GdprDeletionTime = player.Profile.DeletionTime };
    }

    [Job(DeleteJob)]
    void Delete(long player)
    {
        players.Find(player)?.Report(new PlayerDeleted());
        players.Delete(player);
    }

    void Cancel(Player player)
    {
        player.Profile.DeletionTime = 0;
        schedule.Cancel(DeleteJob, player.Id);
    }

    void DeleteAt(Player player, int time)
    {
        player.Profile.DeletionTime = time;
        schedule.Set(DeleteJob, player.Id, time);
    }
}
