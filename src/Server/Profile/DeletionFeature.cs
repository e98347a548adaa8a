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
        player.Profile.DeletionTime = 0;
        schedule.Cancel(DeleteJob, player.Id);
        return new();
    }

    /// <summary>As a job, so that the answer leaves before the connection is closed.</summary>
    [Command(CommandCode.DeletePlayerCheat)]
    DeletePlayerCheatResponse DeleteNow(Player player, DeletePlayerCheatRequest request)
    {
        DeleteAt(player, clock.Now);
        return new();
    }

    /// <summary>A time to come is taken as it is; anything less is the seconds left.</summary>
    [Command(CommandCode.UpdateGdprDeletionTimeCheat)]
    UpdateGdprDeletionTimeCheatResponse SetTimeLeft(Player player, UpdateGdprDeletionTimeCheatRequest request)
    {
        var time = request.GdprDeletionTime;
        DeleteAt(player, time > clock.Now ? time : clock.EndAfter(time));
        return new() { GdprDeletionTime = player.Profile.DeletionTime };
    }

    [Job(DeleteJob)]
    void Delete(long player)
    {
        players.Find(player)?.Report(new PlayerDeleted());
        players.Delete(player);
    }

    void DeleteAt(Player player, int time)
    {
        player.Profile.DeletionTime = time;
        schedule.Set(DeleteJob, player.Id, time);
    }
}

/// <summary>Heard just before the player's rows go.</summary>
sealed record PlayerDeleted : Fact;
