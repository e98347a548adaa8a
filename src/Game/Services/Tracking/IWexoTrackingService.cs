using Kestrel.Tidewood.Game.Services.Tracking.Records;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Delivers tracking records, and knows who this installation is to the publisher.</summary>
public interface IWexoTrackingService
{
    /// <summary>1 on the first start.</summary>
    int SessionCount { get; }

    /// <summary>
    /// 32 random hexadecimal digits, made when the player first allows records, and empty while they don't. It signs
    /// nobody in.
    /// </summary>
    string AccountHash { get; }

    int InstanceId { get; }

    /// <summary>Whether the player has allowed records to be kept.</summary>
    bool IsRecording { get; }

    /// <summary>Queues a record and returns at once, on any thread. Without consent it is dropped.</summary>
    void Send(IWexoTrackingEvent? record);

    /// <summary>Game, network, instance and player, such as 12-3-251-4711.</summary>
    string GetPing(long playerId);
}
