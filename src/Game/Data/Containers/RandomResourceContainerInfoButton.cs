using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Containers;

/// <summary>Stands beside a chest, and opens the list of its chances.</summary>
public sealed class RandomResourceContainerInfoButton : Button
{
    Id<RandomResourceContainerType> container;

    public RandomResourceContainerInfoButton()
    {
        Label = new Localizer("container.info");
        ActionAsync = ExecuteAsync;
    }

    public void SetRandomResourceContainerBalancingId(Id<RandomResourceContainerType> id) => container = id;

    /// <summary>False, and nothing changes, if the item is no chest. The button must be on the stage.</summary>
    public bool TrySetRandomResourceId(InventoryItemData item)
    {
        var containers = Get<IRandomResourceContainerService>();
        if (!containers.TryGetRandomResourceRewardContainerForResource(item, out var type)) return false;
        container = type.Id;
        return true;
    }

    async Task ExecuteAsync()
    {
        if (container.Value < 1) Log.Error<RandomResourceContainerInfoButton>("No random resource container id set");
        else await Get<IUiStackingService>().AskAsync(new RandomResourceContainerInfoDialog(container));
    }
}
