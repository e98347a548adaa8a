using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Buffs;

/// <summary>What a bonus does, and how much.</summary>
/// <param name="happiness">That of its island, for bonuses that depend on it.</param>
public sealed class TooltipBuff(BuffType buff, long happiness = 0) : PictureTooltip
{
    protected override UiNode Picture => new IconView(buff.Icon, PictureSize);

    protected override TooltipTitled Text =>
        new(CreateText(buff.NameKey()), BuffVisualsHelper.GetLocalizerParamsForBuff(buff, happiness));
}
