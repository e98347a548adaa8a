using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

enum BuildingHudPlace { Panel, Left, Right, EditMode }

sealed record BuildingHudPart(
    BuildingHudPlace Place, int Order, Func<Entity, bool> ShownWhen, Func<Entity, UiNode> Create);

/// <summary>What the features have added to the HUDs of buildings.</summary>
sealed class BuildingHudParts(IEnumerable<BuildingHudPart> parts)
{
    /// <summary>Nothing for another player's building: requests would hit the visitor's own of that id.</summary>
    public IEnumerable<UiNode> Create(BuildingHudPlace place, Entity building) =>
        from part in parts
        where part.Place == place && !building.Has<OtherPlayerOwnedTag>()
        orderby part.Order
        where part.ShownWhen(building)
        select part.Create(building);
}
