using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Fishing;

/// <summary>Keeps the player's waters stocked with fish.</summary>
sealed class FishStock(DesignData design, Clock clock, BuffFeature buffs, EventFeature events) : Feature
{
    /// <summary>A fish with less time left is replaced at once, so that clients needn't ask again so soon.</summary>
    const int ShortestStay = 60;

    /// <summary>A fish that was hooked in time can still be landed for so many seconds after its end.</summary>
    const int Grace = 120;

    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        if (player.HasFeature(FeatureUnlockType.Fishing)) state.FishingSlot.Add(Restock(player));
    }

    public IReadOnlyList<FishingSpawnPointType> OpenSpawnPoints(Player player) =>
        [.. design.SpawnPointsOf(design.UnlockedTerritory(buffs.Active(player)))];

    /// <summary>Takes a fish out of the water, or refuses.</summary>
    public FishingSlot Take(Player player, int slotId)
    {
        var slots = player.Get<FishingState>().Slots;
        var slot = slots.Find(slot => slot.Id == slotId) ?? throw new Refused(StatusCode.InvalidFishingSlotId);
        if (IsGone(slot)) throw new Refused(StatusCode.FishingSlotExpired);
        slots.Remove(slot);
        return slot;
    }

    /// <summary>Fills the waters up and returns all that swims there.</summary>
    public IReadOnlyList<FishingSlotParam> Restock(Player player)
    {
        var state = player.Get<FishingState>();
        var chance = player.Get<PlayerRandom>();
        var points = OpenSpawnPoints(player);
        state.Slots.RemoveAll(slot => IsGone(slot) || points.All(point => point.Id != slot.SpawnPoint));

        var live = state.Slots.FindAll(slot => slot.EndTime > clock.Now + ShortestStay
            && events.IsRunning(design.FishableContainers[slot.Container].EventId));
        var wanted = BuffedValue.Rounded(BuffQuery.ForFishingSlots(design.Constants), buffs.Active(player));
        while (live.Count < wanted && Draw(chance, points, live) is var (point, container))
        {
            // Stays differ, so that the fish don't all leave together.
            var stay = Math.Max(2 * ShortestStay, container.ExpirationTimer * chance.Next(60, 101) / 100);
            live.Add(new(++state.LastSlotId, point.Id, container.Id, clock.Now + stay));
            state.Slots.Add(live[^1]);
        }
        return [.. live.Select(slot => slot.ToParam())];
    }

    bool IsGone(FishingSlot slot) =>
        slot.EndTime + Grace < clock.Now || design.FishableContainers.Find(slot.Container) is null;

    /// <summary>The fish that an event promises come first, then points without any fish.</summary>
    (FishingSpawnPointType, FishableContainerType)? Draw(
        PlayerRandom chance, IEnumerable<FishingSpawnPointType> points, List<FishingSlot> live)
    {
        var roomy = points.Where(point => FishAt(point) < point.MaxFishableContainerAmount && Containers(point).Any());
        var choices = roomy.ToList()
            .Prefer(point => Containers(point).Any(IsPromised))
            .Prefer(point => FishAt(point) == 0);
        return chance.Pick(choices, point => point.Weight) is { } drawn
            && chance.Pick(Containers(drawn).ToList().Prefer(IsPromised), kind => kind.Weight) is { } container
            ? (drawn, container)
            : null;

        int FishAt(FishingSpawnPointType point) => live.Count(slot => slot.SpawnPoint == point.Id);

        bool IsPromised(FishableContainerType kind) =>
            live.Count(slot => slot.Container == kind.Id) < kind.EventMinAmount;
    }

    IEnumerable<FishableContainerType> Containers(FishingSpawnPointType point) =>
        point.FishableContainers.Select(id => design.FishableContainers[id])
            .Where(container => events.IsRunning(container.EventId));
}

static class Choices
{
    /// <summary>Those that match, or all if none does.</summary>
    public static List<T> Prefer<T>(this List<T> choices, Predicate<T> match) =>
        choices.FindAll(match) is { Count: > 0 } better ? better : choices;
}
