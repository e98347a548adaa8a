using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>
/// Points to buildings outside the window that wait for the player: a finished site, or finished goods. Ten fields of
/// wheat share one badge, and goods that pile up by themselves get none. Only those of the viewed island have badges:
/// over open water, the islands' own show the way.
/// </summary>
[RunsIn(SystemGroup.Views)]
sealed class WaitingBuildingIndicatorSystem : GameSystem
{
    const int MostBadges = 4;

    const string SiteIcon = "hammer";

    readonly Dictionary<Entity, (OffScreenIndicator Indicator, string Icon)> badges = [];
    (int Buildings, int Viewed) known;

    Query Buildings => World.With<Building>().With<BuildingState>().With<SpawnedView>().Without<OtherPlayerOwnedTag>();

    protected override void Update(float delta)
    {
        var viewed = Get<ITidewoodGlobalsService>().ActiveIslandViewId;
        var hasChanged = Buildings.HasChanged<BuildingState>() || Buildings.HasChanged<SpawnedView>();
        if (!hasChanged && known == (Buildings.Count, viewed)) return;
        known = (Buildings.Count, viewed);
        Refresh(viewed);
    }

    void Refresh(int viewed)
    {
        var waiting = Buildings
            .Where(building => building.Get<Building>().Ground.Value == viewed && IconOf(building) is not null)
            .OrderBy(building => IconOf(building) != SiteIcon).ThenBy(building => !badges.ContainsKey(building))
            .DistinctBy(IconOf).Take(MostBadges).ToHashSet();

        var service = Get<IOffScreenIndicatorService>();
        foreach (var (building, (indicator, icon)) in badges)
        {
            if (waiting.Contains(building) && IconOf(building) == icon) continue;
            service.ReleaseIndicator(indicator);
            badges.Remove(building);
        }
        foreach (var building in waiting.Where(building => !badges.ContainsKey(building)))
        {
            var (indicator, icon) = badges[building] = (service.CreateIndicator(), IconOf(building)!);
            indicator.SetIcon(icon);
            indicator.SetTarget(building.Get<SpawnedView>().Link.Object, building);
        }
    }

    static string? IconOf(Entity building) =>
        building.IsIn(BuildingState.ConstructionOrUpgradeFinished) ? SiteIcon
        : building.IsIn(BuildingState.Collectable)
            && building.Get<ProductionData>().Recipe is { HasConstantProduction: false } recipe ? recipe.Icon
        : null;
}
