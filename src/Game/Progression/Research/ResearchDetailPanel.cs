/*
 * Shows one selected research and buys its next level, or invites the player to choose one. Show
 * switches to the details and calls UpdateInfo, which fills in texts, buff values, lock and cost;
 * UpdateInfo is public too, for a refresh without the fade. It puts up one of two buttons: upgrade
 * pays through IResearchService and then calls the callback handed in, lockedUpgrade only explains
 * why nothing can be bought. The fields keep what was shown last, for the button handlers to use.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>One research: what it does, what its next level brings and costs, and the button that buys it.</summary>
public sealed class ResearchDetailPanel : Card, IReusedNode
{
    readonly Localizer title = new() { Style = TextStyles.Heading, MaxLines = 1 };
    readonly Localizer description = new() { Style = TextStyles.Soft, Grow = 1 };
    readonly Localizer currentLevel = new() { Style = TextStyles.Number };
    readonly Localizer nextLevel = new() { Style = ResearchDialogHelper.GainStyle };
    readonly SignView levelArrow = new(SignShape.Right, Palette.Green, 36);
    readonly IconView mainIcon = new(size: 132);
    readonly IconView islandIcon = new(size: 60) { AlignX = Align.Start, AlignY = Align.Start };
    readonly Panel iconHolder;
    readonly Button information;
    readonly ResearchDetailsUpgradeDisplay upgradeDisplay = new();
    readonly Row requirements = new() { Spacing = 18, Gather = Align.Center };
    readonly Localizer none = new("research.noGoods") { Style = TextStyles.Soft };
    readonly Localizer lockReason = new() { Style = TextStyles.Body with { Color = Palette.Lacking } };
    readonly Caption maxLevelReached = new() { Icon = "yes", Label = new Localizer("research.complete") };
    readonly CostButton upgrade = new(), lockedUpgrade = new() { Tint = Tint.Grey };
    readonly DoubleTapBehavior gemConfirmation = new(DoubleTapButtonType.SpendingGems);
    readonly UiNode bookSelected, noBookSelected, buttons;
    ResearchType? research;
    /// <summary>
    /// Null where the research has no further level. It is also the entry that IReusedNode reports,
    /// so it has to change with the level shown.
    /// </summary>
    ResearchLevel? next;
    Action<Id<ResearchType>> onResearchUpgraded = _ => { };
    /// <summary>
    /// categoryLevel is kept for the lock texts; levelDisplayOffset moves only the numbers on
    /// screen, not the levels looked up or bought.
    /// </summary>
    int categoryLevel, levelDisplayOffset;
    bool isLevelMaxed;

    public ResearchDetailPanel()
    {
        Width = 570;
        Padding = 24;
        upgrade.ActionAsync = UpgradeAsync;
        upgrade.Add(gemConfirmation);
        lockedUpgrade.ActionAsync = ExplainLockAsync;
        information = new()
        {
            Icon = "info", Width = 72, Height = 72, Padding = 0, AlignX = Align.End, AlignY = Align.Start,
            ActionAsync = OpenInformationAsync,
        };
        iconHolder = new() { Height = 162, Padding = 12, Children = [mainIcon, islandIcon, information] };
        buttons = new() { Children = [upgrade, lockedUpgrade] };
        bookSelected = new Column
        {
            Grow = 1, Spacing = 9, Active = false,
            Children =
            [
                title,
                iconHolder,
                description,
                new Row { Spacing = 15, Gather = Align.Center, Children = [currentLevel, levelArrow, nextLevel] },
                upgradeDisplay,
                new UiNode { Height = 108, Children = [requirements, none, maxLevelReached] },
                lockReason,
                buttons,
            ],
        };
        noBookSelected = new Column
        {
            Grow = 1, Spacing = 24, Gather = Align.Center,
            Children = [new IconView("search", 150), new Localizer("research.choose") { Style = TextStyles.Soft }],
        };
        Children = [bookSelected, noBookSelected];
    }

    /// <summary>A press that was meant for one level doesn't buy the one after it.</summary>
    object? IReusedNode.Entry => next;

    /// <summary>Says what the button does.</summary>
    public string UpgradeLocaKey { get; init; } = "research.upgrade";

    /// <summary>
    /// False while the invitation to choose stands in place of the details.
    /// </summary>
    public bool IsPanelPresent => bookSelected.IsEnabled;

    DesignData Design => Get<IBalancingDataService>().Current;

    /// <param name="levelOffset">Added to every level that is shown.</param>
    public void Show(
        bool isLocked, Id<ResearchType> id, int level, int currentCategoryLevel, Action<Id<ResearchType>> upgraded,
        int levelOffset = 0)
    {
        // Set before the call below, which writes the level texts. UpdateInfo takes no offset, so
        // a later refresh goes on with this one.
        levelDisplayOffset = levelOffset;
        UpdateInfo(isLocked, id, level, currentCategoryLevel, upgraded);
        bookSelected.Active = true;
        noBookSelected.Active = false;
        Tween.Fade(bookSelected, 1, .2f, from: 0);
    }

    public void UpdateInfo(
        bool isLocked, Id<ResearchType> id, int level, int currentCategoryLevel, Action<Id<ResearchType>> upgraded)
    {
        // An unknown id is logged and leaves the fields and texts as they were.
        if (!Design.Researches.TryGet(id, out var shown))
        {
            Log.Error<ResearchDetailPanel>($"Could not find ResearchBalancingAsset for id {id.Value}");
            return;
        }
        research = shown;
        categoryLevel = currentCategoryLevel;
        onResearchUpgraded = upgraded;
        // Needed by ShowCost at the end, so it has to be set before that. A level above the
        // maximum counts as finished too.
        isLevelMaxed = level >= shown.MaxAmountOfResearches;
        ShowSubject(shown);

        // With level 2 and offset 1 the texts read 3 and 4, while the next level looked up below
        // is 2 + 1 = 3.
        currentLevel.Shows = CreateText("unlock.level", level + levelDisplayOffset);
        nextLevel.Shows = level + levelDisplayOffset + 1;
        levelArrow.Active = nextLevel.Active = !isLevelMaxed;
        next = shown.Level(level + 1);
        // A level above the maximum is cut to it: 6 of 5 shows the buff of level 5.
        var owned = shown.Level(Math.Min(level, shown.MaxAmountOfResearches));
        upgradeDisplay.ShowValues(owned?.ShownBuff, next?.ShownBuff);
        // A finished research gets the grey button even on an open shelf, so a press can still say
        // that nothing is left to buy.
        upgrade.Active = !isLocked && !isLevelMaxed;
        lockedUpgrade.Active = !upgrade.Active;
        // Only a locked research with levels left gives a reason; otherwise null hides the line
        // below.
        lockReason.Shows = isLocked && !isLevelMaxed
            ? ResearchDialogHelper.LockReason(shown, categoryLevel, Get<IPlayerFacts>())
            : null;
        lockReason.Active = lockReason.Shows is not null;
        ShowCost(next?.Cost ?? []);
    }

    /// <summary>
    /// Changes only what is visible; research, next and the callback keep their last values.
    /// </summary>
    public void UnselectBook()
    {
        bookSelected.Active = false;
        noBookSelected.Active = true;
    }

    public void ShowInfoButton(bool isShown) => information.Active = isShown;

    public void ShowIslandIcon(bool isShown) => islandIcon.Active = isShown;

    void ShowSubject(ResearchType shown)
    {
        title.Shows = CreateText(shown.NameKey(), CreateUnlocalizedPlainText(shown.Volume));
        description.Shows = CreateText(shown.DescriptionKey());
        mainIcon.Icon = shown.Icon;
        islandIcon.Icon = shown.DetailsPanel.IslandIcon;
        var color = ResearchDialogHelper.ColorOr(shown.DetailsPanel.ResourceHolderBackgroundColor, Palette.Sky.Top);
        iconHolder.Style = Plates.Stage with { Colors = new(color, Palette.Sky.Bottom) };
    }

    /// <summary>The buttons show the coins. The rest is listed above them, gems as well.</summary>
    void ShowCost(IReadOnlyList<ItemTransaction> cost)
    {
        var coins = cost.Where(item => item.Item == Design.Constants.SoftCurrency).ToList();
        if (!isLevelMaxed && coins is []) Log.Warning<ResearchDetailPanel>("No soft currency found in requirements");
        upgrade.SetCostDisplay(CreateText(UpgradeLocaKey), coins);
        lockedUpgrade.SetCostDisplay(CreateText(UpgradeLocaKey), coins);
        upgrade.FurtherCosts = [.. cost.Except(coins)];
        // Gems in the cost, whatever the amount, ask for a second tap; without them the
        // confirmation is turned off again, as the button is shared by all researches.
        gemConfirmation.SetDoubleTap(cost.Any(item => item.Item == Design.Constants.HardCurrency));

        // The panel is filled again and again, so the rows of the last cost have to go first.
        requirements.DestroyChildren();
        foreach (var item in upgrade.FurtherCosts) requirements.Add(new ItemRequirementDisplay(item));
        // Counts the rows, so it has to follow the loop. A finished research has no rows either,
        // but shows maxLevelReached instead.
        none.Active = !isLevelMaxed && requirements.Children.Count == 0;
        maxLevelReached.Active = isLevelMaxed;
    }

    async Task UpgradeAsync()
    {
        // The id is taken before the wait, so the callback names the research that was paid for
        // even if another is shown by then.
        if (research is not { Id: var id } || isLevelMaxed) return;
        // Any status but RequirementsMet ends here, without sound or refresh.
        if (await Get<IResearchService>().TryToUnlockResearchAsync(id) != RequirementStatus.RequirementsMet) return;
        Get<IAudioService>().Play("bonus");
        // The panel can be gone after the wait; the sound above is played all the same.
        if (IsDestroyed) return;
        onResearchUpgraded(id); // Also behind a dialog that has come up meanwhile: the old price must not stay.
        if (IsEnabled) _ = Tween.PunchScale(buttons, new(.12f), .5f);
    }

    Task ExplainLockAsync() => isLevelMaxed
        ? Get<IFloatingTextService>().ShowTextAsync(lockedUpgrade, CreateText("research.maxedOut"))
        : ResearchDialogHelper.OnLockPressedAsync(research!, categoryLevel, lockedUpgrade);

    /// <summary>
    /// Does nothing if the design has no such building.
    /// </summary>
    Task OpenInformationAsync() => Design.Buildings.Find(Design.Constants.ResearchBuilding) is { } library
        ? Get<IUiStackingService>().AskAsync(new BuildingInfoDialog(BuildingInfoData.Of(library, research!)))
        : Task.CompletedTask;
}
