/*
 * Builds the population overview once, on creation: a frame with a column of rows and an info
 * button, then a row for each listed ground whose worker item is found. The numbers are copied
 * into PopulationOverviewData and not watched, so an open dialog doesn't follow later changes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Population;

/// <summary>One row for each unlocked island of the player, with the numbers as they are when it opens.</summary>
sealed class PopulationOverviewDialog : View<bool>
{
    public static SingleButtonDialog CreateInfoDialog() => new("population.info") { Picture = "houses" };

    protected override void OnCreated()
    {
        // Kept in a local because the frame takes the column while it is still empty, and the rows
        // are added to it further down.
        var rows = new Column { Spacing = 15 };
        var info = new Button
        {
            Label = new Localizer("population.explain"), Icon = "info", AlignX = Align.Center,
            ActionAsync = () => Get<IUiStackingService>().AskAsync(CreateInfoDialog()),
        };
        Add(new DialogFrame
        {
            Width = 960, Icon = "houses", Title = new Localizer("population.title"), Children = [rows, info],
        });

        var design = Get<IBalancingDataService>().Current;
        // Rows keep the order of the design data. A ground whose worker item is missing is logged
        // and skipped, and the others still get their rows.
        foreach (var ground in design.BuildingGrounds.Where(IsListed))
            if (design.Items.Find(ground.Workers) is { } workers)
                rows.Add(new PopulationOverviewDisplayItem(DataOf(design, ground, workers)));
            else
                Log.Error<PopulationOverviewDialog>($"No worker resource balancing asset found for {ground.Name}");
    }

    /// <summary>
    /// Guild and event grounds are left out even if unlocked. Of the rest, one that isn't always
    /// unlocked needs an UnlockFeatureId whose feature is unlocked, so a ground with neither is not
    /// listed.
    /// </summary>
    bool IsListed(BuildingGroundType ground) =>
        ground is { IsGuildOwned: false, RelatedEventId: null }
        && (ground.IsAlwaysUnlocked
            || (ground.UnlockFeatureId is { } feature && Get<IFeatureUnlockService>().IsFeatureUnlocked(feature)));

    PopulationOverviewData DataOf(DesignData design, BuildingGroundType ground, IItem workers) => new(
        Get<IPlayerService>().IslandName(ground.Id).Current,
        ground.Icon,
        (int)Get<IPlayerInventoryService>().GetAmount(ground.Workers),
        Get<IBuildingGroundService>().GetMaxPopulationOnBuildingGround(ground),
        IsHighlighted: ground.Id.Value == Get<ITidewoodGlobalsService>().ActiveIslandViewId,
        design.IconOf(workers));
}
