using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.Bonuses;

/// <summary>One thing that a building gives: icon and amount, with its name in the tooltip.</summary>
sealed class BuildingBonusCellView : Panel
{
    public BuildingBonusCellView(string icon, LocalizerParams name, LocalizerParams bonus)
    {
        Style = Plates.Tray;
        Height = 72;
        Padding = new(18, 0, 27, 0);
        TextStyle = TextStyles.Number;
        Children = [new Caption { Icon = icon, IconSize = 51, Label = new Localizer { Shows = bonus } }];
        Add(new TooltipController(() => new TooltipTitleDescAndIcon(name, bonus, icon)));
    }
}
