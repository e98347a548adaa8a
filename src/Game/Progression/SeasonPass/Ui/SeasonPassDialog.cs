using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Tasks;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;

enum SeasonPassTabType { Rewards, Tasks }

/// <summary>The vault has begun or ended its show, during which the dialog takes no input.</summary>
public sealed record SeasonPassSafeLevelUpEvent(bool IsUpgrading) : IGameEvent;

/// <summary>The running season: how far the player is, its rewards and its tasks. It closes when that ends.</summary>
sealed class SeasonPassDialog : View<bool>
{
    const float PageHeight = 594;

    readonly RunningSeason season;
    readonly DialogFrame frame;
    readonly Tabs tabs;
    readonly UiNode promo;
    readonly SeasonPassProgressDisplay progress;

    public SeasonPassDialog(RunningSeason season)
    {
        this.season = season;
        var look = season.Type.Look;
        progress = new(season.Type) { Grow = 1 };
        promo = new Row
        {
            Spacing = 18,
            Children =
            [
                new Localizer("season.promo")
                {
                    Style = TextStyles.Body with { Align = TextAlign.Right }, Width = 300, AlignY = Align.Center,
                },
                new Button
                {
                    Icon = "crown", Label = new Localizer("season.getPass"), Colors = Palette.Green,
                    AlignY = Align.Center, ActionAsync = OnPromoButtonClickedAsync,
                },
            ],
        };
        tabs = new(
            new Tab("gift", new Localizer("season.rewards")) { Page = () => new SeasonPassRewardsContent(season) },
            new Tab("list", new Localizer("season.tasks")) { Page = () => new SeasonPassTasksContent(season) })
        {
            Height = PageHeight + 102,
        };
        var timer = new TimerDisplayHolder
        {
            EndTimestamp = season.Run.EndTime, AlignX = Align.End, AlignY = Align.Start, Margin = 12,
        };
        var banner = new SeasonBackdrop(look.TitleBanner) { Height = 132, Padding = new(24, 0, 30, 0) };
        banner.Add(new Row
        {
            Spacing = 30,
            Children = [new ModelView(look.View) { Width = 168, Margin = new(0, -42, 0, 3) }, progress, promo],
        });
        frame = Add(new DialogFrame
        {
            Icon = look.Icon, Title = new Localizer(season.Type.NameKey()), Width = 1710, Spacing = 18,
            Padding = new(36, 72, 36, 36),
            Children = [banner, new UiNode { Children = [tabs, timer] }],
        });
    }

    public override bool ClosesOnBackgroundTap => frame.Interactable;

    ISeasonPassQuestsImpl SeasonPass => Get<IQuestService>().SeasonalQuests;

    public void OpenTab(SeasonPassTabType type) => tabs.Open = (int)type;

    protected override void OnEnabled()
    {
        Watch(Get<IPlayerInventoryService>().Held(season.Type.PassType), _ => UpdatePromo());
        Listen<OfferPackageUpdatedEvent>(_ => UpdatePromo());
        Listen<SeasonPassSafeLevelUpEvent>(show => frame.Interactable = !show.IsUpgrading);
        Listen<EventEndedEvent>(_ => CloseIfEnded());
        CloseIfEnded();
        InBackground(async () =>
        {
            await Shown;
            progress.AttractsPellets = true;
        });
    }

    Task OnPromoButtonClickedAsync() => SeasonPass.OpenBuySeasonPassDialogAsync(ShopClickOption.SeasonPassPromoButton);

    void UpdatePromo() => promo.Active = SeasonPass.CanBuySeasonPass();

    void CloseIfEnded()
    {
        if (SeasonPass.HasEnded(season)) CompleteWithDefault();
    }
}
