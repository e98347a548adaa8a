/*
 * Adds the way into the skin dialog, and scenes for the dialog and the skin models. AddTo only
 * registers; its lambdas run later, when a HUD or a scene asks for content. The HUD button then
 * opens the dialog for the building it was made for.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.Skins;

/// <summary>Other looks for buildings.</summary>
sealed class SkinsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // Goes by the skins that the type has, not by those the player owns, so the dialog can
        // open with just the own look and the information.
        game.BuildingButton(
            BuildingHudSide.Left, order: 50,
            building => building.Get<Building>().Type.AvailableSkins.Count > 0,
            building => new OpenBuildingSkinsDialog(building));
        game.Scene("skins/house", () => new BuildingSkinSelectDialog(game.SampleBuilding("house-1")));
        game.Scene("skins/none-owned", () => new BuildingSkinSelectDialog(game.SampleBuilding("villa-1")));
        game.Scene("skins/all", () => AllSkins(game.Options.Design));
    }

    /// <summary>Each skin at its lowest and its highest level.</summary>
    static Column AllSkins(DesignData design) => new()
    {
        Children =
        [
            .. from skins in design.Skins.Chunk(4)
               select new Row
               {
                   // A full chunk of four skins gives eight models in a row; ten skins give rows
                   // of 8, 8 and 4.
                   Gather = Align.Center,
                   Children =
                   [
                       .. from skin in skins
                          from level in (int[])[1, int.MaxValue]
                          select new ModelView(skin.GetTemplateReferenceForLevel(level)) { Width = 219, Height = 207 },
                   ],
               },
        ],
    };
}

sealed class OpenBuildingSkinsDialog(Entity building) : HudButton("palette", "skinSelect.open")
{
    /// <summary>
    /// Makes a new dialog at each press, which then reads the look worn at that time.
    /// </summary>
    protected override void OnCreated() =>
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new BuildingSkinSelectDialog(building));
}
