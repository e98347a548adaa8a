/*
 * Builds a row for a building that is being constructed or upgraded: an icon, a title over a time
 * bar, and a button that skips the rest. OnCreated reads the building once, so its TimerData must
 * be there by then, and neither the title nor the kind of skip follows a later change of state.
 * Only the time bar keeps moving, as ProductionTimeDisplay updates itself.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

/// <summary>How long a construction or an upgrade still takes, and the price of not waiting.</summary>
sealed class ConstructionProgressView(Entity building) : ShrinkToFit
{
    static readonly TextStyle Title = TextStyles.Heading with { Align = TextAlign.Left };

    /// <summary>For where nothing else tells which building it is.</summary>
    public bool NamesBuilding { get; init; }

    protected override void OnCreated()
    {
        // Any state but Construction is treated as an upgrade, both in the title and in the skip
        // type.
        var isNew = building.IsIn(BuildingState.Construction);
        var timer = building.Get<TimerData>();
        // NamesBuilding goes before the state: the title is then the type's name for new and
        // upgraded buildings alike, while the skip button still tells the two apart.
        var titleKey = NamesBuilding ? Get<IBalancingDataService>().Current.NameKey(building.Get<Building>().Type)
            : isNew ? "work.building"
            : "work.upgrading";
        var title = new Localizer(titleKey) { Style = Title, MaxLines = 1 };
        Add(new Row
        {
            Width = 870, Spacing = 24, Align = Align.Center,
            Children =
            [
                new IconView("builder", 105),
                new Column
                {
                    Grow = 1, Spacing = 9, AlignY = Align.Center, Children = [title, new ProductionTimeDisplay(timer)],
                },
                new SkipButton(isNew ? SkipTimerType.Construction : SkipTimerType.Upgrade, (int)timer.EndTimestamp)
                {
                    MinWidth = 165, AlignY = Align.Center,
                    ActionAsync = () => Get<IBuildingSelection>()
                        .UnselectAfterAsync(building, Get<IBuildingService>().SkipConstructionAsync(building)),
                    Components = [new UiElementRegisterer(UiElementType.ConstructionSkipButton)],
                },
            ],
        });
    }
}
