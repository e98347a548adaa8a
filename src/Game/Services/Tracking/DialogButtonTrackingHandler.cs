using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>On a button: reports each press as an action of the dialog around it, beside the button's own.</summary>
public sealed class DialogButtonTrackingHandler(
    TrackingDialogSpecialCaseActionType trackingType, string entryPoint = "") : Component
{
    protected override void OnEnabled() => ((Pressable)Object).Clicked += Track;

    protected override void OnDisabled() => ((Pressable)Object).Clicked -= Track;

    void Track() => Get<ITrackingHelper>()
        .SendDialogTrackingSpecialCase(Object.FindAbove<View>()?.GetType().Name ?? "", trackingType, entryPoint);
}
