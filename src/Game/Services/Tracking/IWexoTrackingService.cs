namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Identifies this installation to the publisher's tracking.</summary>
public interface IWexoTrackingService
{
    string AccountHash { get; }
    int InstanceId { get; }
}
