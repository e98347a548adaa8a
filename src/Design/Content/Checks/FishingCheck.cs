/*
 * Compares the fishing records with each other and with the number ranges that the encyclopedia
 * can hold. Run tests spawn points, each pair of lure and container, fish, missions and finally
 * the pages of the boats. The tests share no results, so their order only decides the order of the
 * reports.
 */
using Kestrel.Tidewood.Design.Fishing;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Every lure can catch something, missions can be shown, and the encyclopedia can record it all.</summary>
static class FishingCheck
{
    const int LastSpawnPoint = 127, LastLure = 31;

    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var point in design.FishingSpawnPoints)
            report.If(point.Id.Value is < 1 or > LastSpawnPoint, point, nameof(point.Id),
                $"the encyclopedia records spawn points from 1 to {LastSpawnPoint}");
        foreach (var lure in design.FishingLures)
        {
            report.If(lure.Id.Value is < 1 or > LastLure, lure, nameof(lure.Id),
                $"the encyclopedia records lures from 1 to {LastLure}");
            // Adds up what the fish here weigh in this lure's slot. A weight list too short for
            // the slot counts as 0, and so does a container without fish, which is then reported
            // for each lure.
            foreach (var container in design.FishableContainers)
                report.If(container.Fishables.Sum(fish => fish.Weight.ElementAtOrDefault(lure.IndexSlot)) == 0,
                    container, nameof(container.Fishables), $"nothing here takes the lure {lure.Name}");
        }
        foreach (var fish in design.Fishables)
        {
            report.If(fish.MinWeight > fish.MaxWeight, fish, nameof(fish.MinWeight), "this is above the maxWeight");
            var info = EncyclopediaInfo.Of(design, fish);
            report.If(info is { HasNoSpawningPoints: false, HasNoLurePoints: true },
                fish, nameof(fish.Name), $"{fish.Name} has zero top lures.");
            // A fish that lives in 2 places but wants 3 for its hint is reported. One without
            // places, or without an info, is left alone.
            report.If(info?.SpawningPoints.Count is > 0 and var places && places < fish.MinLocationsForHintUnlock,
                fish, nameof(fish.MinLocationsForHintUnlock), "it lives in fewer places, so its hint never opens");
        }
        foreach (var mission in design.FishingMissions)
            report.If(mission.FishableId is null || mission.Reward.Count == 0 || mission.StarGoal == 0,
                mission, nameof(mission.Name), "a mission needs a fish, a starGoal and a reward");
        foreach (var boat in design.FishingMissionBoats)
            foreach (var page in boat.MissionGroups)
                report.If(page.MissionSlots.Any(slot => boat.Slot(slot) is null),
                    page, nameof(page.MissionSlots), "the boat has no such slot");
    }
}
