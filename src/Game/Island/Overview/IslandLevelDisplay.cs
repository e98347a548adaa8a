using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>The level of an island, and the way to its next one.</summary>
public sealed class IslandLevelDisplay : LevelDisplay
{
    readonly BuildingGroundType ground;

    public IslandLevelDisplay(BuildingGroundType ground)
    {
        this.ground = ground;
        Disc.Colors = Palette.Violet;
        Disc.Interactable = false;
        if (ground.Experience is not { } item) return;
        ExperienceIcon.Item = item;
        ExperienceIcon.Add(new FlyingRewardPelletRegisterer(item));
        Add(new TooltipController(() => new ItemTooltip(item)));
    }

    protected override void OnEnabled()
    {
        Listen<BuildingGroundLevelUpEvent>(_ => UpdateDisplayInfo(shouldAnimate: true));
        Listen<MysteryIslandUnlockedEvent>(_ => UpdateDisplayInfo(shouldAnimate: true));
        if (ground.Experience is not { } item) return;
        var isFirst = true;
        Watch(Get<IPlayerInventoryService>().Shown(item), _ =>
        {
            UpdateDisplayInfo(shouldAnimate: !isFirst);
            isFirst = false;
        });
    }

    void UpdateDisplayInfo(bool shouldAnimate)
    {
        if (!Get<IBuildingGroundService>().TryGetBuildingGroundLevel(ground.Id, out var level)) return;
        ShowLevel(level);
        if (ground.Experience is not { } item) return;
        var experience = Get<IPlayerInventoryService>().Shown(item).Current;
        if (!shouldAnimate) Experience.SetValueWithoutAnimation(experience);
        Experience.SetValue(experience);
        var (current, next) = (RequirementAfter(level - 1, item), RequirementAfter(level, item));
        ShowProgress(next < 1 ? 1 : (float)((double)(experience - current) / (next - current)), shouldAnimate);
        if (shouldAnimate) Flash();
    }

    /// <summary>The experience that the level after this one needs; 0 if there is none.</summary>
    long RequirementAfter(int level, InventoryItemData item)
    {
        var following = Get<IBalancingDataService>().Current.IslandLevels
            .Where(levels => levels.BuildingGroundId == ground.Id).SelectMany(levels => levels.Levels)
            .SkipWhile(entry => entry.Level != level).ElementAtOrDefault(1);
        if (following is null) return 0;
        var amount = following.Requirements?.CurrentResourceState.FirstOrDefault(held => held.Item == item).Amount ?? 0;
        if (amount == 0)
            Log.Error<IslandLevelDisplay>($"Could not find island xp requirement in for level {following.Level}");
        return amount;
    }
}
