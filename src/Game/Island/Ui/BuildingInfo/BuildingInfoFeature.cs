/*
 * Adds the button that opens the building info and registers named scenes that show it for sample
 * buildings. Some scenes start from a placed building and others from a level on offer, so both
 * ways of making the dialog's data are covered.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Ui.Selected;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>What a building is, and what each of its levels makes.</summary>
sealed class BuildingInfoFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var design = game.Options.Design;
        game.BuildingButton(BuildingHudSide.Left, order: 10, _ => true, _ => new OpenBuildingInfo());
        game.Scene("building-info/recipes", () => Placed("bakery-1"));
        game.Scene("building-info/rent", () => Placed("house-3"));
        game.Scene("building-info/buffs", () => Placed("storage-1"));
        game.Scene("building-info/resources", () => Offered("town-hall-1"));
        game.Scene("building-info/path", () => Offered("path-1"));
        // Makes the table directly, without the dialog's choice by building type, and so has to
        // give it a width itself.
        game.Scene("building-info/research-table", () =>
            new ResearchBuildingInfoManager(BuildingInfoData.Of(design.Buildings[0], design.Researches[0]))
            {
                Width = 918,
            });

        BuildingInfoDialog Placed(string level) => new(BuildingInfoData.Of(game.SampleBuilding(level)));
        BuildingInfoDialog Offered(string level) => new(BuildingInfoData.Of(design.Buildings[level]));
    }
}
