using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.HappinessBonuses;
using Kestrel.Tidewood.Game.Island.Builders;
using Kestrel.Tidewood.Game.Island.Demolition;
using Kestrel.Tidewood.Game.Island.Population;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;
using Kestrel.Tidewood.Game.Island.Ui.Land;
using Kestrel.Tidewood.Game.Island.Ui.Skins;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Island;

public static class IslandDialogs
{
    /// <summary>The dialogs about the island in view and its buildings, and the questions that these ask.</summary>
    public static bool Includes(View view) => view
        is ConstructionTabsContent or ConstructionLimitReachedDialog or ExpansionContentViewController
        or BuildingInfoDialog or UpgradeDialog or BuildingSkinSelectDialog or DemolitionDialog
        or PopulationOverviewDialog or HappinessDialog
        or MissingResourcesViewController or SkipTimerConfirmationDialog or ConfirmDialog;
}
