/*
 * Knows which features are unlocked, ready or locked, and asks the server to unlock them. The
 * unlocked ids come from a game state or from an answer to UnlockFeatureAsync; the other two
 * states are worked out by StateOf from the requirements. CheckFeatures refreshes those states,
 * sends events for what changed and requests the features that open by themselves. Those that
 * don't are only reported as ready and wait for the player.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Unlocks;

sealed class FeatureUnlockService : GameService, IFeatureUnlockService
{
    /// <summary>
    /// Unlocked holds what the server confirmed, ready what was last reported as waiting for the
    /// player, beingUnlocked the automatic requests under way.
    /// </summary>
    readonly HashSet<Id<FeatureUnlockType>> unlocked = [], ready = [], beingUnlocked = [];
    /// <summary>
    /// Must be refreshed after a change of the unlocked set or the player's facts, since State
    /// reads from here.
    /// </summary>
    readonly KeyedValues<Id<FeatureUnlockType>, FeatureState> states;

    public FeatureUnlockService() => states = new(StateOf);

    public FeatureUnlockType EditModeFeatureUnlockAsset => Design.FeatureUnlocks[FeatureUnlockType.EditMode];

    public FeatureUnlockType GuildFeatureUnlockAsset => Design.FeatureUnlocks[FeatureUnlockType.Guild];

    public FeatureUnlockType ShrineFeatureUnlockAsset => Design.FeatureUnlocks[FeatureUnlockType.Shrine];

    public FeatureUnlockType TropicalIslandFeatureUnlockAsset =>
        Design.FeatureUnlocks[FeatureUnlockType.TropicalIsland];

    public IValue<FeatureState> State(Id<FeatureUnlockType> feature) => states[feature];

    /// <summary>
    /// The details stay at their default for an unlocked feature and for one that the design
    /// doesn't know.
    /// </summary>
    public bool IsFeatureUnlocked(Id<FeatureUnlockType> feature, out RequirementResult lockDetails)
    {
        var isUnlocked = unlocked.Contains(feature);
        var requirements = isUnlocked ? null : Design.FeatureUnlocks.Find(feature)?.Requirements;
        lockDetails = requirements?.Check(Get<IPlayerFacts>()) ?? default;
        return isUnlocked;
    }

    /// <summary>
    /// A feature with AutoUnlock is never reported here, even while it is Ready, because the player
    /// has nothing to do for it.
    /// </summary>
    public bool CanFeatureBeUnlocked(Id<FeatureUnlockType> feature) =>
        State(feature).Current == FeatureState.Ready && !Design.FeatureUnlocks[feature].AutoUnlock;

    public async Task<bool> UnlockFeatureAsync(Id<FeatureUnlockType> feature)
    {
        try
        {
            var request = new UnlockFeatureRequest { FeatureId = feature.Value };
            var answer = await Get<INetworkService>().SendNetworkMessageAsync(request, isShared: true);
            // Add is false if the feature became known as unlocked during the wait, and then
            // nothing is announced twice.
            if (unlocked.Add(new(answer.FeatureId))) Announce(feature);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception<FeatureUnlockService>(failure);
        }
        // Asks the set and not the answer, so the result is also true if the request failed but
        // the feature is open anyway.
        return unlocked.Contains(feature);
    }

    public void SetUnlockedFeatureIds(IEnumerable<int> ids)
    {
        var features = ids.Select(id => new Id<FeatureUnlockType>(id)).ToList();
        // The same ids in another order, or with duplicates, count as no change and send no event.
        if (unlocked.SetEquals(features)) return;
        unlocked.Clear();
        unlocked.UnionWith(features);
        states.Refresh();
        Events.SendEvent(new UnlockedFeaturesUpdatedEvent());
    }

    /// <summary>After each game state.</summary>
    public void InitialFeatureCheck()
    {
        if (Design.FeatureUnlocks.Count == 0)
            Log.Error<FeatureUnlockService>("Could not find any balancing for feature unlocks!");
        CheckFeatures();
    }

    /// <summary>Opens what opens by itself. What the server refuses is tried again the next time.</summary>
    public void CheckFeatures()
    {
        RefreshStates();
        // The id is added last, only when all else holds, and a second check during the request
        // finds it there and starts no other.
        foreach (var feature in Design.FeatureUnlocks)
            if (feature.AutoUnlock && StateOf(feature.Id) == FeatureState.Ready && beingUnlocked.Add(feature.Id))
                Guard.InBackground(() => AutoUnlockAsync(feature.Id));
    }

    async Task AutoUnlockAsync(Id<FeatureUnlockType> feature)
    {
        await UnlockFeatureAsync(feature);
        beingUnlocked.Remove(feature);
    }

    void Announce(Id<FeatureUnlockType> feature)
    {
        // Before the event, so that its listeners already read the new state.
        RefreshStates();
        Events.SendEvent(new FeatureUnlockChangedEvent(feature, default));
    }

    void RefreshStates()
    {
        states.Refresh();
        foreach (var feature in Design.FeatureUnlocks)
        {
            var isReady = CanFeatureBeUnlocked(feature.Id);
            // Add and Remove are true only if the set changed, so an event is sent only at a
            // change. Locked to Ready sends true, a second pass sends nothing, and Ready to
            // Unlocked sends false.
            if (isReady ? ready.Add(feature.Id) : ready.Remove(feature.Id))
                Events.SendEvent(new FeatureCanBeUnlockedEvent(feature.Id, isReady));
        }
    }

    /// <summary>
    /// The unlocked set is asked first, so a feature stays open even if its requirements are no
    /// longer met.
    /// </summary>
    FeatureState StateOf(Id<FeatureUnlockType> feature) =>
        unlocked.Contains(feature) ? FeatureState.Unlocked
        : Get<IRequirementService>().Features.FeatureRequirementsCheck(feature).Check().IsMet() ? FeatureState.Ready
        : FeatureState.Locked;
}
