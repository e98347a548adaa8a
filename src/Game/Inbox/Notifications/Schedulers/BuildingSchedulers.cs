using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Production.Reminders;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Notifications.Schedulers;

/// <summary>One notification for each production whose bell the player has pressed.</summary>
sealed class ProductionReadyNotificationScheduler(Toolbox tools)
    : LocalNotificationScheduler(tools, "reminders.productionReady")
{
    protected override void Schedule()
    {
        foreach (var building in OwnBuildings.With<ProcessFinishedReminderSet>())
        {
            if (!building.Get<ProcessFinishedReminderSet>().Value || !building.IsIn(BuildingState.RunningProduction)
                || FinishedProduct.Of(building, Tools) is not { } product) continue;

            var recipe = building.Get<ProductionData>().Recipe;
            var production = building.Get<BuildingParam>().Production;
            var furtherStacks = recipe.HasConstantProduction ? recipe.MaxStackSize - 1L : 0;
            var end = production.EndTime + production.Duration * furtherStacks;
            var id = GetProductionReadyNotificationId(building.Get<Building>());
            Notify(id, end - Now, [product.Name, product.Amount]);
        }
    }

    /// <summary>With a separator, so that building 23 of ground 1 isn't building 3 of ground 12.</summary>
    int GetProductionReadyNotificationId(Building building) =>
        TextHash($"{TextKey}{building.Ground.Value}/{building.Id}");
}

/// <summary>When the last production has finished. Constant ones never do.</summary>
sealed class ProductionsNotificationScheduler(Toolbox tools) : LocalNotificationScheduler(
    tools, "reminders.allProductsReady", NotificationConfigCategory.AllProductsReadyNotificationConfig)
{
    protected override void Schedule()
    {
        var lastEnd = OwnBuildings.With<ProductionData>()
            .Where(building => building.IsIn(BuildingState.Production))
            .Where(building => !building.Get<ProductionData>().Recipe.HasConstantProduction)
            .Max(building => (long?)building.Get<TimerData>().EndTimestamp);
        if (lastEnd is { } end) Notify(end - Now);
    }
}

/// <summary>When the first construction or upgrade has finished.</summary>
sealed class BuildingConstructionCompleteNotificationScheduler(Toolbox tools) : LocalNotificationScheduler(
    tools, "reminders.constructionComplete", NotificationConfigCategory.ConstructionCompletedNotificationConfig)
{
    protected override void Schedule()
    {
        var sites = OwnBuildings.With<TimerData>()
            .Where(building => building.IsIn(BuildingState.Construction | BuildingState.Upgrade))
            .OrderBy(building => building.Get<TimerData>().EndTimestamp).ToList();
        if (sites is not [var first, ..]) return;

        var name = LocalizerParams.CreateText(Design.NameKey(first.Get<Building>().Type));
        Notify((long)first.Get<TimerData>().EndTimestamp - Now, name);
    }
}
