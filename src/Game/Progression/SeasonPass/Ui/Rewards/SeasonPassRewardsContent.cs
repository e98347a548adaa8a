using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;

/// <summary>The tab with the track: the rewards of the pass above, the free ones below.</summary>
sealed class SeasonPassRewardsContent : UiNode
{
    /// <summary>The height between the two sides of the track, where its bar runs.</summary>
    public const float Middle = 72;

    const float LegendWidth = 222;

    readonly RunningSeason season;
    readonly SeasonPassScrollerController track = new() { Margin = new(LegendWidth, 0, 0, 0) };
    readonly Button buy;

    public SeasonPassRewardsContent(RunningSeason season)
    {
        this.season = season;
        buy = new()
        {
            Label = new Localizer("season.unlock") { MaxLines = 1 }, Colors = Palette.Green, Height = 69,
            Padding = new(15, 6, 15, 12), ActionAsync = OnBuySeasonPassButtonClickedAsync,
        };
        var look = season.Type.Look;
        Children =
        [
            new Column
            {
                Spacing = 12,
                Children =
                [
                    Side(look.PremiumBackground, "crown", "season.pass", buy),
                    Side(look.FreeBackground, look.Icon, "season.free"),
                ],
            },
            track,
        ];
    }

    ISeasonPassQuestsImpl SeasonPass => Get<IQuestService>().SeasonalQuests;

    /// <summary>False if nothing was claimed.</summary>
    public Task<bool> OnCollectCallbackAsync(SeasonPassCellItemData item, SeasonPassRewardType type, UiNode pressed) =>
        SeasonPass.ClaimRewardAsync(
            item.SeasonPassType == SeasonPassType.Free ? item.Index : -1,
            item.SeasonPassType == SeasonPassType.Premium ? item.Index : -1,
            pressed.WindowBounds.Center, type, pressed, LocalizerParams.CreateText("season.storageFull"));

    protected override void OnEnabled()
    {
        var inventory = Get<IPlayerInventoryService>();
        Listen<SeasonFestivalRewardsUpdatedEvent>(_ =>
        {
            ShowSeasonPassInfo();
            track.JumpToRewardOfInterestIfOutOfSight();
        });
        Listen<InventoryChangedEvent>(update =>
        {
            if (update.Changes.Any(change => change.Item == season.Type.PointsType)) ShowSeasonPassInfo();
        });
        Listen<OfferPackageUpdatedEvent>(_ => UpdateSeasonPassBuyButtonVisibility());
        Watch(inventory.Held(season.Type.PassType), _ =>
        {
            ShowSeasonPassInfo();
            UpdateSeasonPassBuyButtonVisibility();
            // A pass that has just been bought opens rewards from the start of the track.
            InBackground(track.JumpToRewardOfInterestAsync);
        });
    }

    static SeasonBackdrop Side(SeasonBackground background, string icon, string name, params UiNode[] more) =>
        new(background)
        {
            Grow = 1,
            Children =
            [
                new Column
                {
                    Width = LegendWidth, AlignX = Align.Start, Padding = new(18, 0), Spacing = 9, Gather = Align.Center,
                    Children =
                    [
                        new IconView(icon, 102),
                        new Localizer(name) { Style = TextStyles.On(Palette.Ink, 36), MaxLines = 1 },
                        .. more,
                    ],
                },
            ],
        };

    Task OnBuySeasonPassButtonClickedAsync() =>
        SeasonPass.OpenBuySeasonPassDialogAsync(ShopClickOption.SeasonPassRewardBuyPassButton);

    void UpdateSeasonPassBuyButtonVisibility() => buy.Active = SeasonPass.CanBuySeasonPass();

    void ShowSeasonPassInfo()
    {
        if (SeasonPass.HasEnded(season)) return;
        var standing = Get<SeasonRewards>().Standing;
        track.SetScrollerData(
            new SeasonPassTrack(season.Type.Threshold, standing).Cells(),
            RewardOfInterest.Of(season.Type.Threshold, standing));
    }
}
