using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>On the unseen marker in the middle of a ground, to which its badge points.</summary>
readonly record struct IslandIndicator(BuildingGroundType Ground)
{
    public static string ViewOf(BuildingGroundType ground) => $"island/marker/{ground.Name}";

    public static void AddViews(GameSetup game)
    {
        foreach (var ground in game.Options.Design.BuildingGrounds)
        {
            var badge = $"{OffScreenIndicator.Template}/{ground.Name}";
            game.View(badge, () => CreateBadge(ground));
            game.View(ViewOf(ground), () => new SceneObject
            {
                Components =
                [
                    new SceneObjectEntityLink(),
                    new OffScreenIndicatorRegisterer { Template = badge, Icon = ground.Icon },
                ],
            });
        }
    }

    static OffScreenIndicator CreateBadge(BuildingGroundType ground)
    {
        var badge = OffScreenIndicator.Create();
        if (ground.IsGuildOwned) badge.Button.Add(new UiElementRegisterer(UiElementType.OffscreenIndicatorGuildIsland));
        else if (ground.UnlockFeatureId == FeatureUnlockType.TropicalIsland)
            badge.Button.Add(new UiElementRegisterer(UiElementType.OffscreenIndicatorTropicalIsland));
        return badge;
    }
}

/// <summary>
/// Points to an island that waits to be opened at home; over open water, to all of the player's islands.
/// </summary>
sealed class IslandIndicatorSystem : GameSystem
{
    protected override void OnCreated()
    {
        foreach (var ground in Get<IBalancingDataService>().Current.BuildingGrounds)
            World.Create()
                .Set(new IslandIndicator(ground))
                .Set(new WorldPosition(ground.Layout.GetCenterPosition()))
                .Set(new DisabledByType(HideReasons.TargetMissing))
                .Set(new ViewAssetReference(IslandIndicator.ViewOf(ground)));
    }

    protected override void Update(float delta)
    {
        var isOverWater = Get<ITidewoodGlobalsService>().ActiveIslandViewId == 0;
        var isVisiting = Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Visiting);
        foreach (var marker in World.With<IslandIndicator>())
        {
            var ground = marker.Get<IslandIndicator>().Ground;
            var isShown = Get<IBuildingGroundService>()[ground.Id].Current.IsOwned
                ? isOverWater
                : !isVisiting && ground.UnlockFeatureId is { } feature
                    && Get<IFeatureUnlockService>().CanFeatureBeUnlocked(feature);
            marker.Hide(HideReasons.TargetMissing, !isShown);
        }
    }
}
