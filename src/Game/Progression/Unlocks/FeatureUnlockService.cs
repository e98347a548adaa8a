using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Unlocks;

sealed class FeatureUnlockService : GameService, IFeatureUnlockService
{
    readonly HashSet<Id<FeatureUnlockType>> unlocked = [], beingUnlocked = [];
    readonly KeyedValues<Id<FeatureUnlockType>, FeatureState> states;

    public FeatureUnlockService() => states = new(StateOf);

    public IValue<FeatureState> State(Id<FeatureUnlockType> feature) => states[feature];

    public async Task<bool> UnlockFeatureAsync(Id<FeatureUnlockType> feature)
    {
        try
        {
            await Get<INetworkService>().Send(new UnlockFeatureRequest { FeatureId = feature.Value }, isShared: true);
        }
        catch (NetworkException refusal)
        {
            Log.Exception<FeatureUnlockService>(refusal);
        }
        return unlocked.Contains(feature);
    }

    public void TakeOver(IEnumerable<int> features)
    {
        unlocked.Clear();
        unlocked.UnionWith(features.Select(id => new Id<FeatureUnlockType>(id)));
        states.Refresh();
    }

    public void TakeOver(UnlockFeatureResponse answer)
    {
        unlocked.Add(new(answer.FeatureId));
        states.Refresh();
    }

    /// <summary>Opens what opens by itself. What the server refuses is tried again the next time.</summary>
    public void Check()
    {
        states.Refresh();
        foreach (var feature in Design.FeatureUnlocks)
            if (feature.AutoUnlock && StateOf(feature.Id) == FeatureState.Ready && beingUnlocked.Add(feature.Id))
                Guard.InBackground(() => OpenAsync(feature.Id));
    }

    async Task OpenAsync(Id<FeatureUnlockType> feature)
    {
        try
        {
            await UnlockFeatureAsync(feature);
        }
        finally
        {
            beingUnlocked.Remove(feature);
        }
    }

    FeatureState StateOf(Id<FeatureUnlockType> feature) =>
        unlocked.Contains(feature) ? FeatureState.Unlocked
        : Design.FeatureUnlocks.Find(feature) is { } known && known.Requirements.AreMet(Get<IPlayerFacts>())
            ? FeatureState.Ready
        : FeatureState.Locked;
}
