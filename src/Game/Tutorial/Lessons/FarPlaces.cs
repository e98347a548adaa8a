/*
 * Registers introductions for places beyond the home island: two islands, the doghouse and the
 * plane. Each gives a function that finds its place, and a quest with a condition or a test for
 * being known already. The functions run later, so they see the world as it is then, while the
 * design's ids are looked up at registration.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.LuckyTreats;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>
/// What lies beyond the home island. Mist Isle and the cruise ship introduce themselves, as events do.
/// </summary>
static class FarPlaces
{
    public static void AddTo(GameSetup game, Introductions introductions)
    {
        // The design calls this island `tropicalIsland` and the next one `easternIsland`. A key
        // that doesn't match fails here, at setup.
        var parrotKey = game.Options.Design.FeatureUnlocks["tropicalIsland"].Id;
        var lanternIsle = game.Options.Design.FeatureUnlocks["easternIsland"].Id;
        introductions.Add(new(1200, "parrotKey", Character.Juno, at => FindLock(at, parrotKey))
        {
            IsKnown = () => IsOpen(parrotKey),
        });
        // Waits for Parrot Key to be unlocked.
        introductions.Add(new(1300, "doghouse", Character.Kiko, at => at.FindPlace<DoghouseTag>())
        {
            Quest = "bewareOfTheDog",
            Condition = game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(parrotKey),
        });
        introductions.Add(new(1400, "plane", Character.Juno, at => at.FindOrderBoard(OrderboardSlotType.Plane))
        {
            Quest = "clearedForTakeOff",
            Condition = new OrderBoardConditions(game.Stage, OrderboardSlotType.Plane)
                .IsOrderBoardAvailableCondition(shouldBeAvailable: true),
        });
        introductions.Add(new(2000, "lanternIsle", Character.Juno, at => FindLock(at, lanternIsle))
        {
            IsKnown = () => IsOpen(lanternIsle),
        });

        // Asked afresh on each call, so an island opened during play counts at once.
        bool IsOpen(Id<FeatureUnlockType> island) => game.Get<IFeatureUnlockService>().IsFeatureUnlocked(island);
    }

    /// <summary>
    /// Matches the padlock by its unlock id, where `PlaceHints.ShowIslandAsync` matches by island
    /// id. An opened island has no padlock left to find, and the result is an empty entity.
    /// </summary>
    static Signpost FindLock(GuidanceController guidance, Id<FeatureUnlockType> island) =>
        guidance.World.With<IslandLocked>().With<WorldPosition>()
            .FirstOrDefault(padlock => padlock.Get<IslandLocked>().FeatureId == island);
}
