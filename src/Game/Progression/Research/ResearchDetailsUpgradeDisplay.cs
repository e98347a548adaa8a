/*
 * Shows one research bonus as a row: an icon, the present value, an arrow and the value after the
 * next level. The constructor builds the row and its tooltip once, and ShowValues refills them for
 * each pair of buffs. The tooltip reads the fields only when it is asked, so it follows the latest
 * call.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>What a research gives now, and what it will give with its next level.</summary>
sealed class ResearchDetailsUpgradeDisplay : Panel
{
    readonly IconView icon = new(size: 54);
    readonly Localizer current = new() { Style = TextStyles.Number };
    readonly Localizer next = new() { Style = ResearchDialogHelper.GainStyle };
    readonly SignView arrow = new(SignShape.Right, Palette.Green, 36);
    /// <summary>
    /// Null until ShowValues has had a buff to show; until then the tooltip has no content.
    /// </summary>
    BuffType? explained;

    public ResearchDetailsUpgradeDisplay()
    {
        Style = Plates.Tray;
        Height = 72;
        Children = [new Row { Spacing = 15, Gather = Align.Center, Children = [icon, current, arrow, next] }];
        Add(new TooltipController(() => explained is null
            ? null
            : new TooltipTitleDescAndIcon(CreateText(explained.LocalizationKey), current.Shows!, icon.Icon)));
    }

    public void ShowValues(Id<BuffType>? currentBuff, Id<BuffType>? nextBuff)
    {
        // The next buff decides picture and number format, and the current one stands in at the
        // last level. With neither, the display keeps what it showed before.
        if ((nextBuff ?? currentBuff) is not { } pictured) return;
        var design = Get<IBalancingDataService>().Current;
        arrow.Active = next.Active = nextBuff is not null;
        next.Shows = BuffVisualsHelper.GetLocalizerParamsForBuff(design, pictured);
        // Without an owned buff the left side shows a zero in the pictured buff's own format, so a
        // percentage bonus starts from 0 percent and not from a plain 0.
        var nothing = BuffVisualsHelper.GetBuffLocaParamsType(design.Buffs[pictured]) == BuffLocaParamsType.Percentage
            ? CreatePercentage(0)
            : CreateNumber(0);
        current.Shows = currentBuff is { } owned
            ? BuffVisualsHelper.GetLocalizerParamsForBuff(design, owned)
            : CreateText(BuffVisualsHelper.PositiveBonusLocaKey, nothing);
        icon.Icon = BuffVisualsHelper.GetTemplateForBuff(design, pictured) ?? "";
        // Prefers the current buff, the other way round than the icon, because the tooltip's text
        // is the current value.
        explained = design.Buffs.Find(currentBuff ?? nextBuff);
    }
}
