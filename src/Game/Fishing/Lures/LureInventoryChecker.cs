using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Lures;

/// <summary>Counts lures, whether they are energy or lie in the inventory.</summary>
public sealed class LureInventoryChecker : GameService
{
    /// <summary>0 for a lure that the design data don't know.</summary>
    public long GetInventoryAmount(Id<FishingLureType> id) => Design.FishingLures.Find(id) switch
    {
        null => 0,
        { EnergyId: { } pool } => Get<IEnergyService>().GetEnergyAmount(pool),
        var lure => Get<IPlayerInventoryService>().GetAmount(Design.Resources[lure.LureId].Item),
    };

    /// <summary>Calls whenever the amount of a lure may have changed, until disposed.</summary>
    public IDisposable OnChange(Action changed)
    {
        var energy = Get<IEnergyService>();
        var pools = Design.FishingLures.Select(lure => lure.EnergyId).OfType<Id<EnergyType>>().ToList();
        var items = Events.AddListener<InventoryChangedEvent>(_ => changed());
        foreach (var pool in pools) energy.RegisterForSpecificEnergyChange(pool, OnEnergy);
        return new DisposeAction(() =>
        {
            items.Dispose();
            foreach (var pool in pools) energy.UnregisterForSpecificEnergyChange(pool, OnEnergy);
        });

        void OnEnergy(EnergyParam _) => changed();
    }
}
