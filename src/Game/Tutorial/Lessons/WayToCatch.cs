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

/// <summary>The next step to a fish, at sea: near it with the ship, and then with the bobber.</summary>
sealed class WayToCatch
{
    /// <summary>How far within the reach of a cast a fish must be before the ship stops for it.</summary>
    const float Reserve = 2;

    /// <summary>Seconds for which fish may stay away before something else is tried.</summary>
    const double Patience = 6;

    /// <summary>The same for a sea without such fish, where others soon come.</summary>
    const double PatienceWithSea = 15;

    readonly GuidanceController hint;
    readonly Func<FishableType, bool>? isWanted;
    readonly Entity aim;
    int missing;
    bool isOnHook;
    double lastHope, lastFish;

    /// <param name="isWanted">None = any will do.</param>
    public WayToCatch(GuidanceController hint, Func<FishableType, bool>? isWanted)
    {
        this.hint = hint;
        this.isWanted = isWanted;
        missing = hint.GetOrAddComponent<QuestGuidanceInput>().TargetAmount;
        isOnHook = Fishing.FishingInventory.TryGetTempStoredFishable(out _);
        lastFish = FindFish() is [] ? double.MinValue : Now;
        aim = hint.World.Create().Set<PlaceToCast>().Set<WorldPosition>();
        hint.UndoAtEnd(aim.Destroy);
    }

    public bool HasCaughtAll => missing <= 0;

    public bool IsSeaEmpty => Now > lastFish + PatienceWithSea;

    IFishingService Fishing => hint.Get<IFishingService>();

    double Now => hint.Stage.Loop.Now;

    public Signpost Next()
    {
        CountCatch();
        var castOrSail = hint.Control(UiElementType.CastOrSailHudButton);
        if (isOnHook || Fishing.IsBobberNoticed) lastHope = lastFish = Now;
        // The player is being asked about it. If not, since it is from last time, the next cast asks.
        if (isOnHook) return hint.GameStateCondition(TidewoodFlag.Casting) ? default : castOrSail;
        // A click would scare off what nibbles, and a fight needs no arrow.
        if (Fishing.IsBobberNoticed) return default;
        var fish = FindFish();
        if (fish is []) return default;
        lastFish = Now;
        var ship = hint.World.FishingShip;
        var withinReach = ship.Get<ReelingRange>().Value - fish.Min(Distance);
        if (hint.GameStateCondition(TidewoodFlag.Casting)) return NextCast(fish, isNear: withinReach > 0) ?? castOrSail;
        lastHope = Now;
        if (withinReach > Reserve && Fishing.FindPlaceToCast(fish) is not null) return castOrSail;
        // Some may be too near for any cast. The ship shouldn't follow those.
        var nearest = ship.Get<MinCastingDistance>().Value;
        return fish.Where(each => Distance(each) > nearest).OrderBy(Distance).FirstOrDefault();

        float Distance(Entity each) => Vector3.Distance(each.Place, ship.Place);
    }

    void CountCatch()
    {
        var wasOnHook = isOnHook;
        isOnHook = Fishing.FishingInventory.TryGetTempStoredFishable(out var caught);
        if (isOnHook && !wasOnHook && IsWanted(new(caught!.FishableId))) missing--;
    }

    bool IsWanted(Id<FishableType> fish) => isWanted?.Invoke(hint.Design.Fishables[fish]) != false;

    /// <summary>Always in the same order.</summary>
    IReadOnlyList<Entity> FindFish()
    {
        var containers = hint.Design.FishableContainers;
        var holding = Fishing.FishingSlots.Current
            .Where(slot => containers.Find(new(slot.FishableContainerId))?.Fishables
                .Any(fish => IsWanted(fish.Id)) == true)
            .Select(slot => slot.FishServerId).ToHashSet();
        return
        [
            .. from fish in hint.World.With<FishTag>().With<WorldPosition>()
               let id = fish.Get<FishServerId>().Value
               where (isWanted is null || holding.Contains(id))
                   && fish.Get<DisabledByType>().Value == DisabledType.None
               orderby id
               select fish,
        ];
    }

    /// <summary>Null if no fish may come to where one can cast from here.</summary>
    Signpost? NextCast(IReadOnlyList<Entity> fish, bool isNear)
    {
        var bobber = hint.World.With<FishingBobberTag>().First;
        var isPromising = bobber is { } cast && MayCome(cast);
        if (isPromising) lastHope = Now;
        var isPatient = isPromising || (isNear && Now < lastHope + Patience);
        // While the line is out, a click would only take it back.
        if (bobber is not null && isPatient) return default(Signpost);

        // It stays for as long as it can: who hurries after it would never hit it.
        if (!MayCome(aim))
        {
            if (Fishing.FindPlaceToCast(fish) is not { } place) return isPatient ? default(Signpost) : null;
            aim.Set(new PlaceToCast(place)).Set(new WorldPosition(place));
        }
        if (bobber is null) lastHope = Now;
        return aim;

        bool MayCome(Entity place) => fish.Any(each => Fishing.MayCome(each, place.Place));
    }
}
