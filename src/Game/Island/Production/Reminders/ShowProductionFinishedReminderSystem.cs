using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Production.Reminders;

/// <summary>Shows a toast when a production with a reminder has finished; a constant one, when it is full.</summary>
sealed class ShowProductionFinishedReminderSystem : GameSystem
{
    /// <summary>Those whose toast has come: after a visit, every building counts as changed.</summary>
    readonly HashSet<Entity> announced = [];

    Query Reminded => World.With<ProcessFinishedReminderSet>().With<ProductionData>().With<BuildingState>();

    protected override void OnCreated() => Require(Reminded);

    protected override void Update(float delta)
    {
        foreach (var building in Reminded.Changed<BuildingState>())
        {
            if (!building.IsIn(BuildingState.ProductionFinished)) announced.Remove(building);
            else if (building.Get<ProcessFinishedReminderSet>().Value && announced.Add(building)
                && FinishedProduct.Of(building, Stage.Tools) is { } product)
                Get<IInGameNotificationService>().ShowFinishedProductionNotification(
                    product.Name, product.Amount, building.Get<Building>().Id, product.Icon);
        }
    }
}
