using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>What the publisher learns of how the game is played.</summary>
sealed class TrackingFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new NoTracking());
        game.Listen<ViewOpenedEvent>(opened =>
        {
            if (opened.View.EntryPoint is { } entryPoint)
                Track(opened.View, WexoTrackingDialogInteractionActionType.Open, entryPoint);
        });
        game.Listen<ViewClosedEvent>(closed =>
        {
            if (closed.View.EntryPoint is not null)
                Track(closed.View, WexoTrackingDialogInteractionActionType.Close, "");
        });

        void Track(View view, WexoTrackingDialogInteractionActionType action, string entryPoint) =>
            game.Get<ITrackingHelper>().SendDialogTracking(view.GetType().Name, action, entryPoint);
    }
}
