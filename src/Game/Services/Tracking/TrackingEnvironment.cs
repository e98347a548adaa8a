namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Where tracking records go, and the two numbers that each of them carries.</summary>
sealed record TrackingEnvironment(ITrackingEndpoint EndPoint, int InstanceId = 251, int ZoneId = 900);

interface ITrackingEndpoint
{
    /// <summary>One attempt to deliver one record.</summary>
    Task<bool> PostAsync(string json);

    /// <summary>The player has withdrawn the consent.</summary>
    void DeleteRecords();
}

/// <summary>Writes to a file in the player's folder.</summary>
sealed class LocalTrackingEndpoint(RecordFile file) : ITrackingEndpoint
{
    public LayerFault Fault { get; set; }

    public async Task<bool> PostAsync(string json) => await Fault.AnswerAsync(true, false) && file.TryAppend(json);

    public void DeleteRecords() => file.Delete();
}
