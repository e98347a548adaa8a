/*
 * Builds a skin's tooltip from its level 1 model, its name and its description. TargetOf finds the
 * building it belongs to, for the padding of the picture and for a fact in the text; without one,
 * both are left out.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>How a skin looks, and which building it is for.</summary>
public sealed class TooltipBuildingSkin(SkinType skin) : PictureTooltip
{
    protected override UiNode Picture =>
        TooltipBuilding.PictureOf(Design, skin.GetTemplateReferenceForLevel(1), TargetOf(skin, Design));

    DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>Null for one that no building can wear.</summary>
    public static BuildingType? TargetOf(SkinType skin, DesignData design) =>
        design.Buildings.FirstOrDefault(building => building.AvailableSkins.Contains(skin.Id));

    protected override TooltipTitled Text
    {
        get
        {
            var text = new TooltipTitled(CreateText(skin.NameKey()), CreateText(skin.DescriptionKey()));
            // The first building that lists the skin is named, even if others list it, too.
            if (TargetOf(skin, Design) is { } target)
                text.AddFact(Design.IconOf(target), CreateText("tooltips.skinFor", CreateText(Design.NameKey(target))));
            return text;
        }
    }
}
