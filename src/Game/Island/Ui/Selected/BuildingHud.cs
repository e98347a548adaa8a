using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>The panel and the buttons that features offer for the selected building.</summary>
sealed class BuildingHud(Entity building) : ShrinkToFit
{
    protected override void OnCreated() => AlignY = Align.End;

    protected override void OnEnabled()
    {
        Show();
        Listen<BuildingStateChangeEvent>(change =>
        {
            if (change.Building == building && change.State != BuildingState.None) Show();
        });

        // An event may bring a building's only recipe, or take it away.
        Listen<EventStartedEvent>(_ => Show());
        Listen<EventEndedEvent>(_ => Show());
    }

    void Show()
    {
        DestroyChildren();
        var type = building.Get<Building>().Type;
        var parts = Get<BuildingHudParts>();
        Add(new BuildingHudLayout(
            new BuildingTitle(building),
            parts.Create(BuildingHudPlace.Panel, building).FirstOrDefault() ?? new BuildingDescription(type),
            parts.Create(BuildingHudPlace.Left, building),
            parts.Create(BuildingHudPlace.Right, building)));
    }
}
