namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Nothing is tracked: the player hasn't been asked for consent.</summary>
sealed class NoTracking : IWexoTrackingService, ITrackingHelper
{
    public string AccountHash => "";

    public int InstanceId => 0;

    public void ClientFunnel(string eventName, ClientFunnelEventNamePostfix postfix) { }

    public void SendDialogTracking(
        string dialogName, WexoTrackingDialogInteractionActionType actionType, string entryPoint) { }
}
