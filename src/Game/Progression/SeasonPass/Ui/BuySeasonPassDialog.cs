using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;

/// <summary>Sells the second track of the running season, and sums up what that brings.</summary>
sealed class BuySeasonPassDialog : View<bool>, IUpdateCallback
{
    const int Places = 5;

    readonly RunningSeason season;
    readonly Button buy;
    readonly Localizer price = new("season.getPass");
    readonly Row summary = new() { Spacing = 24, Gather = Align.Center };
    readonly Row prizes = new() { Spacing = 30, Gather = Align.Center };
    PaymentOfferPackage? package;

    public BuySeasonPassDialog(RunningSeason season)
    {
        this.season = season;
        buy = new()
        {
            Label = price, Colors = Palette.Green, MinWidth = 330, Height = 90, AlignX = Align.Center,
            Action = Buy, Refused = ExplainWhyNot,
        };
        Add(new DialogFrame
        {
            Icon = "crown", Title = new Localizer("season.buy.title"), Width = 1020,
            Children =
            [
                new SeasonBackdrop(season.Type.Look.PremiumBackground)
                {
                    Height = 348, Padding = 15, Children = [prizes],
                },
                new Localizer("season.buy.text", LocalizerParams.CreateText(season.Type.NameKey())),
                new Panel { Style = Plates.Tray, Padding = 18, Children = [summary] },
                buy,
            ],
        });
    }

    ISeasonPassQuestsImpl SeasonPass => Get<IQuestService>().SeasonalQuests;
    DesignData Design => Get<IBalancingDataService>().Current;
    bool IsPaying => !Get<IGamePaymentService>().IsReadyForNextPayment;

    public void OnUpdate(float deltaTime) => buy.IsAvailable = SeasonPass.CanBuySeasonPass() && !IsPaying;

    protected override void OnCreated()
    {
        var rewards = season.Type.Threshold.SelectMany(threshold => threshold.ThresholdPassReward).ToList();
        var buildings = rewards.Select(reward => Design.Items.Find(reward.Item)).OfType<BuildingType>();
        foreach (var model in buildings.Select(prize => prize.View).Distinct().Append(SeasonPassSafeCellView.Model))
            prizes.Add(new ModelView(model) { Width = 300 });

        var groups = SeasonPassBuyRewardDisplayData.Of(Design, rewards);
        if (groups.Count > Places)
            Log.Error<BuySeasonPassDialog>($"Found more grouped rewards than available slots! Available slots: {Places}"
                + $"; Reward amount: {groups.Count}. Some rewards won't be shown.");
        foreach (var (group, amount, icon) in groups.Take(Places))
            summary.Add(new ResourceGroupDisplay(114)).Setup(group, icon, amount);
    }

    protected override void OnEnabled()
    {
        Listen<EventEndedEvent>(_ => CloseIfEnded());
        Listen<OfferPackageUpdatedEvent>(_ => FindPackage());
        CloseIfEnded();
        FindPackage();
        if (package is not null) Get<IShopTrackingService>().ViewLoaded(package);
        OnUpdate(0);
        Get<IUpdateService>().AddUpdateCallback(this, UpdateType.EverySecond);
    }

    protected override void OnDisabled() => Get<IUpdateService>().RemoveUpdateCall(this);

    void FindPackage()
    {
        if (Design.Offers.Find(season.Type.SeasonPassOfferId) is { Specifications: [var first, ..] } offer
            && Get<IPaymentOfferService>()
                .TryGetCachedOrCreateOfferPackage(offer.Id.Value, first.SpecificationId, out package))
            price.Shows = LocalizerParams.CreateUnlocalizedPlainText(package.PaymentPackage.PriceFormatted);
    }

    void Buy()
    {
        if (package is null)
        {
            Log.Error<BuySeasonPassDialog>("Can't buy season pass, because paymentOfferPackage is null!");
            Get<IFloatingTextService>().ShowText(buy, LocalizerParams.CreateText("refusals.other"));
            return;
        }

        Get<IPaymentOfferService>().PurchaseOffer(package);
        CompleteWithDefault();
    }

    void ExplainWhyNot() => Get<IFloatingTextService>().ShowText(buy, LocalizerParams.CreateText(
        IsPaying ? "season.buy.inProgress"
        : SeasonPass.HasBoughtCurrentSeasonPass() ? "season.buy.alreadyBought"
        : "season.buy.tooLate"));

    void CloseIfEnded()
    {
        if (SeasonPass.HasEnded(season)) CompleteWithDefault();
    }
}

/// <summary>All that the pass brings of one group of resources.</summary>
sealed record SeasonPassBuyRewardDisplayData(ResourceGroupAsset ResourceGroupAsset, long Amount, string IconReference)
{
    /// <summary>Leaves out what belongs to no group, such as buildings.</summary>
    public static List<SeasonPassBuyRewardDisplayData> Of(DesignData design, IEnumerable<ItemTransaction> rewards) =>
    [
        .. from reward in rewards
           let resource = design.Items.Find(reward.Item) as ResourceType
           let kind = design.ResourceGroups.Find(resource?.ResourceGroup)
           where kind is { ResourceGroupType: not ResourceGroupType.None }
           group (resource.Icon, reward.Amount) by kind into same
           orderby same.Key.SortOrder
           select new SeasonPassBuyRewardDisplayData(
               same.Key, same.Sum(each => each.Amount), same.Key.HasStaticIcon ? same.Key.Icon : same.First().Icon),
    ];
}
