using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Data.Stores;

/// <summary>Opens the storage.</summary>
sealed class StorageButton : HudButton
{
    public StorageButton() : base("storage", "hud.storage") =>
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new StorageDialog { EntryPoint = "Hud" });
}
