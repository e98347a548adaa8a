using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Ui.Input;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>
/// Starts the placement of the chosen building, and of small things the next one after each, so that a path is laid
/// stone by stone.
/// </summary>
sealed class BuildingSeries : GameService
{
    BuildingScrollerDisplayData? chosen;
    GridTransform? last;

    /// <summary>How often the player has struck the key for what is still to be set down.</summary>
    int struck;

    bool IsNextInHand => Placement.Held.Current?.Has<NextOfSeriesTag>() == true;

    BuildingPlacement Placement => Get<BuildingPlacement>();

    public void Begin(BuildingScrollerDisplayData entry)
    {
        chosen = entry;
        last = null;
        struck = 0;
        Get<IBuildingPlacement>().CreatePreviewBuilding(entry.Building, entry.IslandId, entry.PlaceBuildingType);
    }

    protected override void Initialize()
    {
        Events.AddListener<BuildingSetDownEvent>(Continue);
        Get<IInputService>().InputPerformed.Add(BuildingInput.SetDown, _ => Strike());
    }

    /// <summary>
    /// A path is laid as quickly as the key is struck, also while the server still answers for the stone before. For the
    /// first one, the button itself hears the key.
    /// </summary>
    void Strike()
    {
        if (Get<IUiStackingService>().Front is not null || !(IsNextInHand || Placement.IsConfirming)) return;
        struck++;
        if (!Placement.IsConfirming) SetDownNext();
    }

    void SetDownNext()
    {
        if (struck == 0 || !IsNextInHand) return;
        struck--;
        Guard.InBackground(async () =>
        {
            if (!await Placement.ConfirmAsync()) struck = 0;
        });
    }

    void Continue(BuildingSetDownEvent set)
    {
        if (chosen is not { Building: { ConstructionTime: 0, XExtend: 1, YExtend: 1 } } entry) return;
        if (set.Building != entry.Building || !CanHaveAnother(entry)) return;
        var wanted = last is { } before ? Ahead(before, set.Place) : set.Place;
        last = set.Place;
        var ground = Get<IBuildingGroundService>()[entry.IslandId].Current;
        if (Get<BuildingSpace>().FindRoom(ground, entry.Building, wanted) is not [var place, ..]) return;
        // A premium one always takes a second press of its button.
        Placement.CreatePreviewBuilding(
            entry.Building, entry.IslandId, entry.PlaceBuildingType, place, isNext: !entry.Building.IsPremium);
        SetDownNext();
    }

    bool CanHaveAnother(BuildingScrollerDisplayData entry)
    {
        var building = entry.Building;
        var next = Get<BuildingEntries>().Of(building, entry.IslandId, entry.PlaceBuildingType);
        var price = entry.PlaceBuildingType switch
        {
            PlaceBuildingType.LimitedStorage => [new(building.StoredItem, 1)],
            PlaceBuildingType.UnlimitedStorage => [new(building.Item, 1)],
            _ => building.ConstructionStates.Costs,
        };
        return next.IsPurchaseAllowed
            && Get<BuildingEntries>().MissingPopulation(next) is null
            && price.MissingToPay(Design, Get<IPlayerInventoryService>()) is [];
    }

    /// <summary>One tile further the same way.</summary>
    static GridTransform Ahead(GridTransform before, GridTransform now)
    {
        var (x, y) = (now.X - before.X, now.Y - before.Y);
        return Math.Abs(x) > Math.Abs(y)
            ? now with { X = now.X + Math.Sign(x) }
            : now with { Y = now.Y + Math.Sign(y) };
    }
}
