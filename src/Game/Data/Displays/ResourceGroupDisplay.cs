using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>Stands for several resources of a kind, such as all runes in a bundle.</summary>
public sealed class ResourceGroupDisplay(float size = 96) : ItemDisplay(size: size)
{
    /// <summary>The amount is shown only if it is more than one.</summary>
    public void Setup(ResourceGroupAsset group, string icon, long amount) => Setup(
        group.HasStaticIcon ? group.Icon : icon, amount > 1 ? LocalizerParams.CreateNumber(amount) : null,
        LocalizerParams.CreateText(group.TooltipTitleLocaKey),
        LocalizerParams.CreateText(group.TooltipDescriptionLocaKey));
}
