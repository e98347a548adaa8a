using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>Fills the HUD of a building that offers nothing else, or belongs to another player.</summary>
sealed class BuildingDescription(BuildingType building) : Localizer
{
    protected override void OnCreated()
    {
        MaxWidth = 870;
        Margin = new(30, 12);
        Shows = LocalizerParams.CreateText(Get<IBalancingDataService>().Current.DescriptionKey(building));
    }
}
