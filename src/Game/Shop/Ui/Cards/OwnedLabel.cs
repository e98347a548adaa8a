using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>A tick and a word, where the button was before the thing was bought.</summary>
sealed class OwnedLabel : Row
{
    public OwnedLabel(string textKey)
    {
        Spacing = 9;
        Gather = Align.Center;
        Children = [new TickBadge(48) { AlignY = Align.Center }, new Localizer(textKey) { MaxLines = 1 }];
    }
}
