using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Identifies this installation to the publisher's tracking.</summary>
public interface IWexoTrackingService
{
    string AccountHash { get; }

    int InstanceId { get; }
}

/// <summary>The points at which features report what the player does.</summary>
public interface ITrackingHelper
{
    void ClientFunnel(string eventName, ClientFunnelEventNamePostfix postfix = ClientFunnelEventNamePostfix.None);

    /// <summary>Dialogs needn't call this: it is enough to open them with a <see cref="View.EntryPoint"/>.</summary>
    void SendDialogTracking(string dialogName, WexoTrackingDialogInteractionActionType actionType, string entryPoint);
}

public enum ClientFunnelEventNamePostfix { None, Start, End }

public enum WexoTrackingDialogInteractionActionType { Open = 1, Close = 2 }
