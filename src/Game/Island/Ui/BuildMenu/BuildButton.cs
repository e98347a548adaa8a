using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Opens the build menu, and tells how much is new there for the island in view.</summary>
sealed class BuildButton : HudButton
{
    public BuildButton() : base("build", "hud.build", isMain: true)
    {
        ActionAsync = OpenAsync;
        Add(new ConstructionHudIndicatorHandler(Add(new CountBadge()), () => IsOwnIsland ? Island : null));
        Add(new UiElementRegisterer(UiElementType.HudConstructionDialogButton));
        Add(new Shortcut(BuildingInput.OpenBuildMenu));
    }

    Id<BuildingGroundType> Island => new(Get<ITidewoodGlobalsService>().ActiveIslandViewId);

    bool IsOwnIsland => !Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Visiting)
        && Get<IBuildingGroundService>().Owned.Any(ground => ground.Type.Id == Island);

    /// <summary>As after fishing, which leaves the camera with the ship.</summary>
    bool IsOverOpenSea => Island.Value == 0 && !Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Visiting);

    async Task OpenAsync()
    {
        if (IsOverOpenSea && !await FlyAshoreAsync()) return;
        if (IsOwnIsland) await Get<IUiStackingService>().AskAsync(new ConstructionTabsContent { EntryPoint = "Hud" });
        else Get<IFloatingTextService>().ShowText(this, LocalizerParams.CreateText("build.noIsland"));
    }

    /// <summary>To the player's island that was last in view. False if something else took the camera.</summary>
    Task<bool> FlyAshoreAsync()
    {
        var (grounds, camera) = (Get<IBuildingGroundService>(), Get<IGameCamera>());
        var middle = grounds[grounds.ViewedGround.Current].Current.Layout.GetCenterPosition();
        return camera.FocusAsync(middle, ZoomMode.ZoomInAndOut, camera.PreferredZoomLevel);
    }
}
