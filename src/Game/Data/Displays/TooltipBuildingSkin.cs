using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>How a skin looks, and which building it is for.</summary>
public sealed class TooltipBuildingSkin(SkinType skin) : PictureTooltip
{
    const float ModelSize = 1.5f * PictureSize;

    protected override UiNode Picture => new ModelView(skin.ViewFor(1)) { Width = ModelSize, Height = ModelSize };

    protected override TooltipTitled Text
    {
        get
        {
            var design = Get<IBalancingDataService>().Current;
            var text = new TooltipTitled(CreateText(skin.NameKey()), CreateText(skin.DescriptionKey()));
            if (design.Buildings.FirstOrDefault(building => building.AvailableSkins.Contains(skin.Id)) is { } target)
                text.AddFact(design.IconOf(target), CreateText("tooltips.skinFor", CreateText(design.NameKey(target))));
            return text;
        }
    }
}
