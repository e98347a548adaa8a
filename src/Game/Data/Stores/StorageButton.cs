using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>Opens the storage. Goods fly to it.</summary>
sealed class StorageButton : HudButton
{
    public StorageButton() : base("storage", "hud.storage") =>
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new StorageDialog());

    protected override void OnEnabled() =>
        UntilOff(Get<IRewardPelletService>().AddTarget(this, item => item.Group == InventoryGroupType.Goods));
}
