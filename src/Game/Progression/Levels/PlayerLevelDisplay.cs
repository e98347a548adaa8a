using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>The player's level and the way to the next one. Pressed, it shows what that will bring.</summary>
public sealed class PlayerLevelDisplay : LevelDisplay
{
    readonly FlyingRewardPelletRegisterer target = new();
    bool isShown;

    public PlayerLevelDisplay()
    {
        Disc.ActionAsync = () => Get<IUiStackingService>().AskAsync(new LevelDialog { EntryPoint = "Hud" });
        ExperienceIcon.Add(target);
    }

    /// <summary>Gains are shown when their pellets have landed; otherwise as soon as the player has them.</summary>
    public bool UpdateOnlyOnDisplayEvent { get; init; } = true;

    /// <summary>Off by default: two totals read as a fraction, which isn't the bar's share of this level.</summary>
    public bool ShowExperienceNeededForNextLevel { get; init; }

    /// <summary>Off for one that only repeats the HUD's.</summary>
    public bool IsPelletTarget { init => target.IsOn = value; }

    /// <summary>Lets a tooltip say how much is missing to the next level.</summary>
    public bool ExplainsProgress
    {
        init
        {
            if (value) Pill.Add(new TooltipController(ExplainProgress));
        }
    }

    DesignData Design => Get<IBalancingDataService>().Current;

    protected override void OnEnabled()
    {
        var item = Design.Constants.Experience;
        ExperienceIcon.Item = item;
        target.UpdateInventoryItem(item);
        var inventory = Get<IPlayerInventoryService>();
        var experience = UpdateOnlyOnDisplayEvent ? inventory.Shown(item) : inventory.Held(item);
        var level = Get<IPlayerService>().PlayerLevel;
        isShown = false;
        Watch(level, reached => Show(reached, experience.Current));
        Watch(experience, held => Show(level.Current, held));
        Listen<InventoryDisplayUpdateEvent>(update =>
        {
            if (update.Change.Item == item) Flash();
        });
    }

    TooltipTitled ExplainProgress()
    {
        var level = Get<IPlayerService>().PlayerLevel.Current;
        var held = Get<IPlayerInventoryService>().GetAmount(Design.Constants.Experience);
        return new(
            LocalizerParams.CreateText("level.experience"), LevelProgress.Of(Design, level, held).MissingText ?? held);
    }

    void Show(int level, long held)
    {
        var progress = LevelProgress.Of(Design, level, held);
        ShowLevel(level);
        ShowProgress(progress.Share, isAnimated: isShown);

        // Level 0 is the time before the first login.
        isShown = level > 0;
        var isHighest = progress.Needed == 0;
        Note.Shows = isHighest ? LocalizerParams.CreateText("hud.maxLevel") : null;
        Experience.Active = !isHighest;
        if (isHighest) return;
        var needed = LevelProgress.ExperienceFor(Design, level + 1) ?? 0;
        if (ShowExperienceNeededForNextLevel) Experience.SetProportionalValueOnlyFirstAnimate(held, needed);
        else Experience.SetValue(held);
    }
}
