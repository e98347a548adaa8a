using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>On a button: reports each press as the opening or closing of a dialog.</summary>
public sealed class TrackingDialogInteractionWithName(
    string dialogName,
    WexoTrackingDialogInteractionActionType trackingType = WexoTrackingDialogInteractionActionType.Open) : Component
{
    protected override void OnCreated() =>
        ((Pressable)Object).Clicked += () => Get<ITrackingHelper>().SendDialogTracking(dialogName, trackingType, "");
}
