using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>Puts the selected or moved building away. While that can't be, it is grey and says why.</summary>
sealed class StoreBuildingButton(Entity building) : HudButton("hut", "building.store"), IUpdated
{
    BuildingState? shownFor;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Islanders may have become free, so that a house can be spared.
        Listen<InventoryChangedEvent>(_ => shownFor = null);
    }

    /// <summary>In edit mode, the button isn't rebuilt when the building's state changes.</summary>
    public void Update(float delta)
    {
        if (!building.TryGet<BuildingState>(out var state) || state == shownFor) return;
        shownFor = state;
        var reason = Get<BuildingStorageService>().ReasonToStay(building);
        IsAvailable = reason is null;
        Refused = () => Get<IFloatingTextService>().ShowText(this, reason!);
    }

    protected override Task RunAsync() => Get<IBuildingService>().StoreBuildingAsync(building);
}
