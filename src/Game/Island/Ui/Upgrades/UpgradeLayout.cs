/*
 * Lays out a sheet with the next level and its changes above a price tray that the caller
 * supplies, falling back to the building itself when there is no next level.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>The next level, what it changes, and its price.</summary>
sealed class UpgradeLayout : DialogFrame
{
    public UpgradeLayout(DesignData design, Upgrade upgrade, PriceTray price)
    {
        var shown = upgrade.Next ?? upgrade.Building;
        (Width, Icon, Title) = (1230, "construction", new Localizer(design.NameKey(shown)));
        var sheet = new BuildingSheet(shown);
        // Unchanged lines are left out while there is a next level. At the highest level no line
        // has a next value, so all are kept and show what the building gives now.
        foreach (var change in LevelChange.Between(design, upgrade.Building, upgrade.Next))
            if (change.Next is not null || upgrade.Next is null) sheet.Add(change);
        var time = new Localizer { Shows = LocalizerParams.CreateDurationFixed(shown.ConstructionTime) };
        if (upgrade.Next is not null) sheet.Picture.Add(new Badge(time) { AlignY = Align.End, Margin = 12 });
        Children = [sheet, price];
    }
}
