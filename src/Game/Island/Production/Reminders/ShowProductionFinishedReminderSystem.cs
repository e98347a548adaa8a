using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Production.Reminders;

/// <summary>Shows a toast when a production with a reminder has finished; a constant one, when it is full.</summary>
sealed class ShowProductionFinishedReminderSystem : GameSystem
{
    Query Reminded => World.With<ProcessFinishedReminderSet>().With<ProductionData>().With<BuildingState>();

    protected override void OnCreated() => Require(Reminded);

    protected override void Update(float delta)
    {
        foreach (var building in Reminded.Changed<BuildingState>())
        {
            if (!building.Get<ProcessFinishedReminderSet>().Value || !building.IsIn(BuildingState.ProductionFinished))
                continue;

            if (FinishedProduct.Of(building, Stage.Tools) is { } product)
                Get<IInGameNotificationService>().ShowFinishedProductionNotification(
                    product.Name, product.Amount, building.Get<Building>().Id, product.Icon);
        }
    }
}
