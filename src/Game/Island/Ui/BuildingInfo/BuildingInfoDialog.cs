/*
 * Looks up the building in the current design data and puts its description above the table of its
 * levels in one frame. An unknown id is logged and completes the dialog with false before any
 * content is made.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.Research;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>Tells what a building is, and what each of its levels makes or gives.</summary>
public sealed class BuildingInfoDialog(BuildingInfoData data) : View<bool>
{
    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        if (!design.Buildings.TryGet(data.BuildingBalancingId, out var level))
        {
            Log.Error<BuildingInfoDialog>(
                $"Could not find BuildingBalancingAsset for building id {data.BuildingBalancingId.Value}");
            Complete(false);
            return;
        }
        var isResearchBuilding = Get<IResearchService>().IsResearchBuilding(level.Id);
        var header = new BuildingHeaderInfoView(design, data, isResearchBuilding);
        var levels = new BuildingLevelInfoView(design, data, isResearchBuilding, Get<IEventService>());
        // The frame is made last because it needs both parts: the title comes from the header, and
        // the width is 990 if the level view has a table and 840 if not.
        Add(new DialogFrame
        {
            Width = levels.Active ? 990 : 840, Icon = "book", Title = new Localizer { Shows = header.Title },
            Children = [header, levels],
        });
    }
}
