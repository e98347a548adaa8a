using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What a present is, and how much friendship it brings.</summary>
public sealed class TooltipNpcPresent(NpcPresentType present) : PictureTooltip
{
    protected override UiNode Picture => new IconView(present.Icon, PictureSize);

    protected override TooltipTitled Text
    {
        get
        {
            var text = new TooltipTitled(CreateText(present.NameKey()), CreateText(present.DescriptionKey()));
            text.AddFact("heart", SignedAmount.Of(present.Points));
            return text;
        }
    }
}
