/*
 * Chooses by an event's type the guidance that leads there, and holds the steps of each tour. Of
 * only builds a Guidance; its delegate does the work later, with a controller through which the
 * services are fetched. The tours to cart and island stop with false as soon as the camera's focus
 * fails, so no arrow is shown at a place it didn't reach.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.CruiseShip.Scenery;
using Kestrel.Tidewood.Game.Events.EggHunt;
using Kestrel.Tidewood.Game.Events.Survey;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Events.Intros;

/// <summary>Leads the player to where an event takes place.</summary>
static class ShowMe
{
    const float IslandZoom = 70;

    /// <summary>Null for an event that is everywhere, as bonuses are.</summary>
    public static Guidance? Of(EventType type) => type switch
    {
        { Kind: EventKind.MysteryIslandEvent } => new("show island", ShowIslandAsync),
        { Kind: EventKind.SkinSaleEvent } => new("show cart", ShowCartAsync),
        { Kind: EventKind.TakeSurvey } => Opening(() => new SurveyDialog(type)),
        { IsEggHunt: true } => Opening(() => new EggHuntDialog(type)),
        { ThresholdEventId: not null } => new("show ladder", guidance => ShowLadderAsync(guidance, type)),
        _ when type.Id.Value == TournamentType.CruiseShip.Value => CruiseShipGuidance.ShowArrival,
        _ => null,
    };

    /// <summary>
    /// Takes a factory rather than a dialog, so asking Of builds no view, and each run of the
    /// guidance gets a fresh one.
    /// </summary>
    static Guidance Opening(Func<View<bool>> dialog) =>
        new("show dialog", guidance => guidance.Get<IUiStackingService>().AskAsync(dialog()));

    static async Task<bool> ShowLadderAsync(GuidanceController guidance, EventType type)
    {
        // The dialog would tell an unseen event's story once more.
        var events = guidance.Get<IEventService>();
        // Without an active run of this type there is nothing to open, and the guidance answers
        // false.
        if (!events.TryGetActiveEventByBalancingId(type.Id, out var run)) return false;
        await events.MarkEventAsSeenAsync(run.EventId);
        // Asked after the await, as the run may have ended while it was being marked; && then
        // keeps the dialog shut.
        return events.IsEventParamActive(run) && guidance.OpenThresholdEventDialogAction(type.ThresholdEventId);
    }

    static async Task<bool> ShowCartAsync(GuidanceController guidance)
    {
        var place = guidance.Get<IBalancingDataService>().Current.WorldSlots[WorldSlotType.SkinMerchant].Position;
        if (!await guidance.Get<IGameCamera>().FocusAsync(place.ToVector3())) return false;
        await guidance.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(place.ToVector3());
        return true;
    }

    static async Task<bool> ShowIslandAsync(GuidanceController guidance)
    {
        if (!guidance.Get<IMysteryIslandService>().TryGetActiveIslandDefinition(out var island)) return false;
        var center = guidance.Get<IBuildingGroundService>()[island.BuildingGround.Id].Current.Center;
        if (!await guidance.Get<IGameCamera>().FocusAsync(center, ZoomMode.ZoomInAndOut, IslandZoom)) return false;
        var locks = new IslandLockEntitySpawner(guidance.Get<Engine.Entities.World>());
        // The arrow is an extra: if the ground has no unlock feature, or no padlock is found for
        // it, the island still counts as shown and the answer is true.
        if (island.BuildingGround.UnlockFeatureId is { } feature
            && locks.TryFindIslandLockedEntity(feature, out var padlock))
            await guidance.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(
                padlock.Get<IslandLocked>().UnlockIndicatorWorldPosition, offset: new(-2.8f, 3.6f, 0));
        return true;
    }
}
