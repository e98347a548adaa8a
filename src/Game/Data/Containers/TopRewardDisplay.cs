using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Displays;

namespace Kestrel.Tidewood.Game.Data.Containers;

/// <summary>A chest's best rewards, each with the most that this player can get of it.</summary>
public sealed class TopRewardDisplay : Row
{
    readonly List<ItemDisplay> displays = [];

    public TopRewardDisplay()
    {
        Gather = Align.Center;
        Spacing = 18;
    }

    /// <summary>The display must be on the stage.</summary>
    public void ShowTopRewardsForRandomResourceContainer(RandomResourceContainerType container)
    {
        var content = container.AvailableContent(Get<IPlayerFacts>()).ToList();
        while (displays.Count < container.TopRewardItems.Count) displays.Add(Add(new ItemDisplay()));
        foreach (var (index, display) in displays.Index())
        {
            display.Active = index < container.TopRewardItems.Count;
            if (!display.Active) continue;
            var item = container.TopRewardItems[index];
            var most = content.Where(entry => entry.Item == item).Max(entry => (long?)entry.Amount);
            display.Shows = new(item, most ?? 0);
        }
    }
}
