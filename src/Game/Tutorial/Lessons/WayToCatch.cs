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

    /// <summary>Seconds for which fish may stay away before something else is tried.</summary>
    const double Patience = 6;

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
        if (fish is [] || hint.GameStateCondition(TidewoodFlag.Reeling)) return default;

        var ship = hint.World.FishingShip;
        var castOrSail = hint.Control(UiElementType.CastOrSailHudButton);
        var nearest = fish.MinBy(each => Vector3.Distance(each.Place, ship.Place));
        var withinReach = ship.Get<ReelingRange>().Value - Vector3.Distance(nearest.Place, ship.Place);
        if (hint.GameStateCondition(TidewoodFlag.Casting)) return NextCast(fish, isNear: withinReach > 0) ?? castOrSail;
        lastHope = hint.Stage.Loop.Now;
        return withinReach > Reserve && Fishing.FindPlaceToCast(fish) is not null ? castOrSail : nearest;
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

    /// <summary>Null if no fish may come to where one can cast from here.</summary>
    Signpost? NextCast(IReadOnlyList<Entity> fish, bool isNear)
    {
        var now = hint.Stage.Loop.Now;
        var bobber = hint.World.With<FishingBobberTag>().First;
        if (bobber is { } cast && MayCome(cast)) lastHope = now;
        var isPatient = now < lastHope + Patience;
        // While the line is out, a click would only take it back.
        if (bobber is not null && isPatient) return default(Signpost);

        // It stays for as long as it can: who hurries after it would never hit it.
        if (!MayCome(aim))
        {
            if (Fishing.FindPlaceToCast(fish) is not { } place) return isPatient && isNear ? default(Signpost) : null;
            aim.Set(new WorldPosition(place));
        }
        if (bobber is null) lastHope = now;
        return aim;

        bool MayCome(Entity place) => fish.Any(each => Fishing.MayCome(each, place.Place));
    }
}
