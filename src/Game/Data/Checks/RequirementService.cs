using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Stores;

namespace Kestrel.Tidewood.Game.Data.Checks;

sealed class RequirementService : GameService, IRequirementService
{
    public async Task<bool> CanPayAsync(params IEnumerable<ItemAmount> costs)
    {
        var missing = costs.MissingToPay(Design, Get<IPlayerInventoryService>());
        return missing.Count == 0 || await Get<IUiStackingService>().AskAsync(new MissingResourcesDialog(missing));
    }

    public async Task<bool> HaveRoomAsync(params IEnumerable<ItemAmount> gains)
    {
        ItemAmount[] all = [.. gains];
        return Get<IPlayerInventoryService>().Excess(all).Count == 0
            || await Get<IUiStackingService>().AskAsync(new StorageDialog { WantsRoomFor = all });
    }
}
