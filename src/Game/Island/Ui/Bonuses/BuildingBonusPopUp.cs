/*
 * Fills a row with one cell for each item and buff that the building gives, followed by the button
 * that its type names. The row is rebuilt from scratch whenever it is enabled, so it shows the
 * building's state at that moment and does not follow later changes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Progression.Buffs;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.Bonuses;

/// <summary>What a finished, resting building gives, and the button that its level names.</summary>
sealed class BuildingBonusPopUp(Entity building, IEnumerable<NamedButton> buttons) : Row
{
    protected override void OnEnabled() => SetBonusData();

    void SetBonusData()
    {
        DestroyChildren();
        Spacing = 12;
        Gather = Align.Center;
        var type = building.Get<Building>().Type;
        // Only the bonuses depend on the state. The button below is added even while the building
        // is under construction or producing.
        if (!building.IsIn(BuildingState.ConstructionOrUpgrade | BuildingState.RunningProduction))
            ShowBuildingEffects(type.FinishStates.Effects);
        UpdateDialogButton(type);
    }

    void UpdateDialogButton(BuildingType type)
    {
        // An empty name means that the type has no button. A name that no feature has registered
        // is logged, and the row goes without.
        if (type.BonusPanelButton == "") return;
        if (buttons.FirstOrDefault(button => button.Name == type.BonusPanelButton) is { } named) Add(named.Create());
        else Log.Error<BuildingBonusPopUp>($"No feature has a bonus panel button {type.BonusPanelButton}.");
    }

    void ShowBuildingEffects(BuildingEffects effects)
    {
        var design = Get<IBalancingDataService>().Current;
        // An amount of 5 gets a cell, 0 and -5 do not. Items that the design data doesn't know are
        // passed over.
        foreach (var effect in effects.EffectResources.Where(effect => effect.Amount > 0))
            if (design.Items.Find(effect.Item) is { } item)
                Add(new BuildingBonusCellView(
                    design.IconOf(item), CreateText(design.NameKey(item)), SignedAmount.Of(effect.Amount)));
        foreach (var buff in design.VisibleBuffs(effects))
            Add(new BuildingBonusCellView(
                buff.Icon, CreateText(buff.NameKey()), BuffVisualsHelper.GetLocalizerParamsForBuff(buff)));
    }
}
