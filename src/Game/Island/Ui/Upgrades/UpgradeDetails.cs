/*
 * Fills a row with a picture of the building at its next level and a scrolling list of what that
 * level changes. The owner calls ShowUpgradeInfoForBuilding, which takes the list from
 * BuildingLevelEffectChangeHelper and makes one display for each change. The info button on the
 * picture opens a separate dialog about the building itself.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>The next level's model and building time, and beside them what it changes.</summary>
sealed class UpgradeDetails(DesignData design, Entity entity) : Row
{
    /// <param name="next">Null at the highest level.</param>
    public void ShowUpgradeInfoForBuilding(BuildingType? next)
    {
        // Works only with the constructor's values, so UpgradeDialog can call it before adding the
        // row to its frame. It adds its children anew at each call, so it is meant to run once.
        var building = entity.Get<Building>();
        var model = new BuildingModelLoader();
        // At the highest level the picture shows the building as it is. The skin carries over to
        // the next level's model.
        model.LoadBuildingModel(next ?? building.Type, building.Skin);
        var picture = new CardStage(model)
        {
            Width = 420, Height = null, MinHeight = 315,
            Children =
            [
                new Button
                {
                    Width = 60, Height = 60, Padding = new(0, 0, 0, 6), Margin = 6, Align = Align.Start,
                    Label = new Label { Text = "i" },
                    ActionAsync = ShowInfoAsync,
                },
            ],
        };
        // The pattern also fails for null, so neither the highest level nor one that is built in
        // no time gets a time label.
        if (next is { ConstructionTime: > 0 }) picture.Add(UpgradeTime(next.ConstructionTime));

        var rows = new Column { Spacing = 9, MinHeight = 315 };
        var changes = new BuildingLevelEffectChangeHelper(design).GetBuildingLevelEffectChanges(building.Type, next);
        // There is at least one row, because the helper's list starts with the level.
        foreach (var change in changes) rows.Add(new UpgradeValueInfoDisplay { Grow = 1 }).ShowUpgradeValues(change);
        Spacing = 24;
        Add(picture);
        Add(new ScrollArea { Grow = 1, MaxHeight = 480, Content = rows });
    }

    /// <summary>
    /// The dialog gets its data from the entity, so it describes the present building and not the
    /// next level. IsUnderConstruction is set to false whatever the entity's state.
    /// </summary>
    Task ShowInfoAsync() => Get<IUiStackingService>().AskAsync(new BuildingInfoDialog(
        BuildingInfoData.Of(entity) with { DefaultItemBalancingId = -1, IsUnderConstruction = false }));

    static Panel UpgradeTime(int seconds) => new()
    {
        Style = Plates.Pill, Height = 54, Padding = new(15, 0, 21, 0), Margin = 6,
        AlignX = Align.End, AlignY = Align.End,
        Children =
        [
            new Caption
            {
                Icon = "time", IconSize = 39,
                Label = new Localizer { Shows = LocalizerParams.CreateDurationFixed(seconds) },
            },
        ],
    };
}
