using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;

/// <summary>The end of the track. Each level brings a chest at once, and more for the vault of the pass.</summary>
sealed class SeasonPassSafeCellView : ListCell<SeasonPassCellData>
{
    public const string Model = "season-vault", OpenModel = "season-vault/open";
    public const float Breadth = 750;

    /// <summary>From the last cell to the end of the track.</summary>
    public const float Rim = 12;

    readonly Panel plate = new() { Margin = new(3, 6), BlocksPointer = false };
    readonly ModelView safe = new(Model) { Width = 186 };
    readonly Localizer level = new() { Style = TextStyles.Heading }, nextLevel = new() { Style = TextStyles.Heading };
    readonly SeasonPassSafeReward[] rewards = [new(), new(), new()];
    readonly Localizer points = new() { Style = TextStyles.On(Palette.Orange, 24) };
    readonly ProgressBar bar = new() { Seconds = 0, Margin = new(-SeasonPassCellView.Breadth / 2, 0, 36, 0) };
    readonly SeasonPassTimer opensIn = new() { TextStyle = TextStyles.Number };
    readonly SeasonPassSafeChest chest = new() { Width = 186 };
    readonly IconView safeLock = new("lock", 63) { Align = Align.End }, chestLock = new("lock", 36);
    readonly Localizer needsPass = new("season.vault.needsPass");
    readonly Row levels, next;
    bool isCollectingRewards;

    public SeasonPassSafeCellView()
    {
        Width = Breadth;
        chest.CollectAsync = OnCollectButtonClickedAsync;
        bar.Add(points);
        safe.Add(safeLock);
        next = new() { Spacing = 9, Children = [new SignView(SignShape.Right, Palette.Green, 33), nextLevel] };
        levels = new() { Spacing = 9, Gather = Align.Center, Children = [level, next] };
        var contents = new Row { Spacing = 12, Gather = Align.Center, Children = rewards };
        var timer = new Row
        {
            Spacing = 12, Gather = Align.Center,
            Children = [new Localizer("season.vault.opensIn") { Style = TextStyles.Soft }, opensIn],
        };
        var about = new Row { Spacing = 9, Gather = Align.Center, Children = [chestLock, needsPass] };
        Children =
        [
            plate,
            bar,
            new Column
            {
                Spacing = SeasonPassRewardsContent.Middle + 18, Gather = Align.Center,
                Children =
                [
                    Card(safe, levels, contents),
                    Card(chest, new Localizer("season.vault.about"), about, timer),
                ],
            },
        ];
    }

    ISeasonPassQuestsImpl SeasonPass => Get<IQuestService>().SeasonalQuests;

    protected override void OnCreated()
    {
        if (SeasonPass.Running is { } season)
            Insert(0, new SeasonBackdrop(season.Type.Look.PremiumBackground) { Margin = new(3, 0, -Rim, 0) });
    }

    protected override void Fill(SeasonPassCellData vault)
    {
        safeLock.Active = chestLock.Active = needsPass.Active = !SeasonPass.HasBoughtCurrentSeasonPass();
        if (isCollectingRewards) return;

        UpdateLevelDisplay(vault);
        foreach (var (place, slot) in rewards.Index())
            slot.Setup(vault.PremiumItemData.ElementAtOrDefault(place), vault.HasNextLevel);
        UpdateProgressAndChest(vault);
    }

    static Panel Card(UiNode picture, params UiNode[] lines) => new()
    {
        Style = Plates.Card, Height = 228, Margin = new(15, 0), Padding = new(18, 12),
        Children =
        [
            new Row
            {
                Spacing = 12,
                Children = [picture, new Column { Grow = 1, Spacing = 6, Gather = Align.Center, Children = lines }],
            },
        ],
    };

    void UpdateLevelDisplay(SeasonPassCellData vault)
    {
        level.Shows = CreateText("season.vault.level", vault.LastCollectedVaultLevel);
        nextLevel.Shows = vault.NextVaultLevel;
        next.Active = vault.HasNextLevel;
    }

    void UpdateProgressAndChest(SeasonPassCellData vault)
    {
        var (min, max) = vault.ThresholdMinMax;
        bar.Show(vault.CurrentPoints, min, max);
        points.Shows = CreateText("displays.pair", Math.Min(vault.CurrentPoints, max), max);
        plate.Style = vault.HasBeenReached ? SeasonPassCellView.Reached : SeasonPassCellView.NotReached;
        chest.Setup(vault);
    }

    async Task OnCollectButtonClickedAsync()
    {
        if (Item.FreeItemData is not { } free) return;
        var (events, containers) = (Stage.Events, Get<IRandomResourceContainerService>());
        var content = FindAbove<SeasonPassRewardsContent>()!;
        events.SendEvent(new SeasonPassSafeLevelUpEvent(IsUpgrading: true));
        containers.SetRandomResourceContainerResourceChangesListener(false);
        isCollectingRewards = true;
        try
        {
            if (!await content.OnCollectCallbackAsync(free, SeasonPassRewardType.FinalReward, chest)) return;
            await containers.DrawFromRandomResourceContainerWithoutPelletDropsAsync(free.Reward.Item);
            await Stage.Loop.Delay(.3, UntilDestroyed);
            if (IsEnabled) await PlayLevelUpAsync();
        }
        finally
        {
            isCollectingRewards = false;
            events.SendEvent(new SeasonPassSafeLevelUpEvent(IsUpgrading: false));
            containers.SetRandomResourceContainerResourceChangesListener(true);
            // A chest that was left unopened mustn't wait for the next one.
            InBackground(containers.CheckForAvailableRandomResourceContainerDrawsAsync);
            if (IsEnabled) Fill(Item);
        }
    }

    async Task PlayLevelUpAsync()
    {
        Get<IAudioService>().Play("level-up");
        await Tween.PunchScale(safe, new(.3f), .5f).Ended;
        await Tween.PunchScale(levels, new(.3f), .3f).Ended;
        UpdateLevelDisplay(Item);
        await Task.WhenAll(rewards.Select((slot, place) =>
            slot.SetupAsync(Item.PremiumItemData.ElementAtOrDefault(place), Item.HasNextLevel)));
        await chest.FadeUnlessReadyAsync(Item);
    }
}
