using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>Where a cast would bring a fish.</summary>
readonly record struct PlaceToCast;

/// <summary>The next step to a fish, at sea: near it with the ship, and then with the bobber.</summary>
sealed class WayToCatch
{
    /// <summary>How far within the reach of a cast a fish must be before the ship stops for it.</summary>
    const float Reserve = 2;

    /// <summary>Seconds after which a bobber that no fish is near is taken back.</summary>
    const double Patience = 10;

    readonly GuidanceController hint;
    readonly Id<FishableType> wanted;
    readonly Entity aim;
    double lastHope;

    /// <param name="wanted">0 = any.</param>
    public WayToCatch(GuidanceController hint, Id<FishableType> wanted)
    {
        this.hint = hint;
        this.wanted = wanted;
        aim = hint.World.Create().Set<PlaceToCast>().Set<WorldPosition>();
        hint.UndoAtEnd(aim.Destroy);
    }

    IFishingService Fishing => hint.Get<IFishingService>();

    public Signpost Next()
    {
        var fish = FindFish();
        if (fish is [] || IsBobberPromising(fish)) return default;

        var ship = hint.World.FishingShip;
        var isCasting = hint.GameStateCondition(TidewoodFlag.Casting);
        var nearest = fish.MinBy(each => Vector3.Distance(each.Place, ship.Place));
        var range = ship.Get<ReelingRange>().Value - (isCasting ? 0 : Reserve);
        var isNear = Vector3.Distance(nearest.Place, ship.Place) < range;
        if (isNear != isCasting) return hint.Control(UiElementType.CastOrSailHudButton);
        if (!isCasting) return nearest;
        if (Fishing.FindPlaceToCast(fish, last: aim.Place) is not { } place) return default;
        aim.Set(new WorldPosition(place));
        return aim;
    }

    /// <summary>Always in the same order.</summary>
    public IReadOnlyList<Entity> FindFish()
    {
        var containers = hint.Design.FishableContainers;
        var holding = Fishing.FishingSlots.Current
            .Where(slot => containers.Find(new(slot.FishableContainerId))?.Holds(wanted) == true)
            .Select(slot => slot.FishServerId).ToHashSet();
        return
        [
            .. from fish in hint.World.With<FishTag>().With<WorldPosition>()
               let id = fish.Get<FishServerId>().Value
               where (wanted.Value == 0 || holding.Contains(id))
                   && fish.Get<DisabledByType>().Value == DisabledType.None
               orderby id
               select fish,
        ];
    }

    /// <summary>Whether to wait, while the line is out: a click would only take it back.</summary>
    bool IsBobberPromising(IReadOnlyList<Entity> fish)
    {
        var now = hint.Stage.Loop.Now;
        if (hint.World.With<FishingBobberTag>().First is not { } bobber)
        {
            lastHope = now;
            return false;
        }
        if (Fishing.FindPlaceToCast(fish, last: bobber.Place) == bobber.Place) lastHope = now;
        return now < lastHope + Patience;
    }
}
