/*
 * Shows the player's name, level and missing experience, with the rewards of the next level in a
 * tray below. The nodes are built once in OnCreated, and the watches set up in OnEnabled write the
 * changing texts into them. A change of level runs Show, which also replaces the reward list,
 * while a change of experience alone only renews the missing amount. The list now in the tray is
 * kept in a field, which the background task that fills a list checks first.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>Who the player is, how far they are, and what the next level will bring.</summary>
sealed class LevelDialog : View<bool>
{
    readonly Localizer title = new(), name = new() { Style = TextStyles.Heading, MaxLines = 1, Grow = 1 };
    readonly Localizer missing = new() { Style = TextStyles.Soft, MaxLines = 1 };
    readonly Localizer description = new() { Style = TextStyles.Heading };
    readonly Panel tray = new() { Style = Plates.Tray };
    LevelUpRewardsScroller? cards;

    public Button Rename { get; } = new() { Icon = "pencil", Label = new Localizer("names.rename") };

    DesignData Design => Get<IBalancingDataService>().Current;

    long Experience => Get<IPlayerInventoryService>().GetAmount(Design.Constants.Experience);

    protected override void OnCreated()
    {
        Rename.ActionAsync = () => Get<IUiStackingService>().AskAsync(new ChangePlayerNameDialog());
        Rename.Add(new UiElementRegisterer(UiElementType.PlayerProfileEditNameButton));
        // The bar's own disc would open this dialog once more.
        var bar = new UiNode
        {
            Children = [new PlayerLevelDisplay { Interactable = false, IsPelletTarget = false }],
            Components = [new TooltipController(ExplainExperience)],
        };
        var way = new Column { Spacing = 3, Children = [bar, missing] };
        var player = new Row { Spacing = 30, Margin = new(12, 0), Children = [way, name, Rename] };
        Add(new DialogFrame
        {
            Icon = "star", Title = title, MinWidth = 1050, Children = [player, description, tray],
        });
    }

    protected override void OnEnabled()
    {
        var player = Get<IPlayerService>();
        Watch(player.PlayerName, given => name.Shows = PlayerNames.ToText(given));
        Watch(player.PlayerLevel, Show);
        Watch(Get<IPlayerInventoryService>().Held(Design.Constants.Experience), _ => ShowMissing());
    }

    /// <summary>
    /// Reads level and experience anew instead of taking a watched value, so both watches can lead
    /// here. If the level began at 100, the next needs 250 and 180 are held, 70 are missing. At the
    /// highest level the text is null.
    /// </summary>
    void ShowMissing() =>
        missing.Shows = LevelProgress.Of(Design, Get<IPlayerService>().PlayerLevel.Current, Experience).MissingText;

    void Show(int level)
    {
        ShowMissing();
        var isMaxed = level >= Get<IPlayerService>().MaxPlayerLevel;
        var unlocks = Design.GetLevelUpUnlockData(level + 1);
        title.Shows = LocalizerParams.CreateText("level.title", level);
        description.Shows = LocalizerParams.CreateText(isMaxed ? "level.last" : "level.next", level + 1);
        tray.Active = !isMaxed;
        // A list fixes its lanes and size from the count given to its constructor, so another
        // level needs a new list. At the highest level none is made, and the field becomes null.
        cards?.Destroy();
        cards = isMaxed ? null : tray.Add(new LevelUpRewardsScroller(unlocks.Count, maxLanes: 5));
        if (cards is { } list) InBackground(() => ShowCardsAsync(list, unlocks));
    }

    /// <summary>
    /// The level may change while this waits for the dialog to be shown. By then the list may have
    /// been destroyed and replaced, so only the one still in the field is filled.
    /// </summary>
    async Task ShowCardsAsync(LevelUpRewardsScroller list, IReadOnlyList<LevelUpUnlockData> unlocks)
    {
        await Shown;
        if (list == cards) await list.ShowAsync(unlocks);
    }

    TooltipTitled ExplainExperience() => new(LocalizerParams.CreateText("level.experience"), Experience);
}
