/*
 * Composes a present's tooltip from the icon and texts it is handed, without a look into the
 * design data. The points pass through SignedAmount, so they carry a sign like other gains.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What a present is, and how much friendship it brings.</summary>
public sealed class TooltipNpcPresent(int points, LocalizerParams title, LocalizerParams description, string icon)
    : PictureTooltip
{
    protected override UiNode Picture => new IconView(icon, PictureSize);

    protected override TooltipTitled Text
    {
        get
        {
            var text = new TooltipTitled(title, description);
            text.AddFact("heart", SignedAmount.Of(points));
            return text;
        }
    }
}
