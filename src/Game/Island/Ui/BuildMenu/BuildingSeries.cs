using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>
/// Gives the chosen building into the player's hand, and of small things the next one after each: nobody wants a single
/// stone of a path.
/// </summary>
sealed class BuildingSeries : GameService
{
    BuildingOffer? offer;
    GridTransform? last;

    /// <summary>Of what was chosen last.</summary>
    public BuildingCategory Category =>
        offer is null ? BuildingCategory.Homes : Design.BuildingGroups[offer.Building.BuildingGroupId].Category;

    /// <summary>False if there is no room; the player reads so.</summary>
    public bool Begin(BuildingOffer chosen)
    {
        (offer, last) = (chosen, null);
        return Take(chosen, null);
    }

    protected override void Initialize() => Events.AddListener<BuildingSetDownEvent>(set =>
    {
        if (offer is not { Building: { ConstructionTime: 0, XExtend: 1, YExtend: 1 } } chosen) return;
        if (Get<BuildingOffers>().Again(chosen) is not { } next) return;
        var place = last is { } before ? Ahead(before, set.Place) : set.Place;
        last = set.Place;
        Take(next, place);
    });

    bool Take(BuildingOffer next, GridTransform? near)
    {
        var placement = Get<IBuildingPlacement>();
        return next.Source == PlaceBuildingType.Construct
            ? placement.BeginConstruction(next.Building, near)
            : placement.BeginPlacing(next.Building, next.Source == PlaceBuildingType.LimitedStorage, near);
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
