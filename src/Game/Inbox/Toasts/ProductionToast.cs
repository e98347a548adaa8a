/*
 * Tells the player that a production has finished and, on a click, leads the camera to the
 * building. The handler keeps the resource, amount and icon it was built with and hands them to
 * its display in SetUpNotificationDisplay. It holds only the building's server id, so the building
 * itself is looked up when the click comes.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

sealed class ProductionFinishedNotificationHandler(
    Toolbox tools, LocalizerParams resourceName, LocalizerParams stackAmount, int serverBuildingId, string resourceIcon)
    : AInGameNotificationHandler<ProductionFinishedNotificationDisplay>(tools, InGameNotificationData.Production)
{
    /// <summary>Leads to the building, unless the player is on another's islands.</summary>
    public override void OnNotificationClicked()
    {
        // The order matters: the lookup binds the building that the last test reads. A click does
        // nothing while visiting, when the id finds no building, or when the building has no
        // ProcessFinishedReminderSet.
        if (Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Visiting)
            || Get<IBuildingService>().Find(serverBuildingId) is not { } building
            || !building.Has<ProcessFinishedReminderSet>()) return;

        var camera = Get<IGameCamera>();
        camera.Follow(building, ZoomMode.ZoomInOnly, camera.PreferredZoomLevel, stopWhenReached: true);
    }

    protected override void SetUpNotificationDisplay(ProductionFinishedNotificationDisplay display) =>
        display.SetupNotificationText(resourceName, stackAmount, resourceIcon);
}

sealed class ProductionFinishedNotificationDisplay : AInGameNotificationDisplay
{
    protected override string Sound => "bell";

    public void SetupNotificationText(LocalizerParams resourceName, LocalizerParams stackAmount, string resourceIcon)
    {
        Title.Shows = LocalizerParams.CreateText("toasts.production.title");
        // The name and the amount are themselves LocalizerParams, nested as arguments of the
        // sentence.
        Text.Shows = LocalizerParams.CreateText("toasts.production.text", resourceName, stackAmount);
        Icon.Icon = resourceIcon;
    }
}
