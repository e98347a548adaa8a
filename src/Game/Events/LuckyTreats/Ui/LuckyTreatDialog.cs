/*
 * Builds the dialog around the dog: a card with his picture and name beside the two tabs, and
 * below them the chance of a doubled reward and a button that tells more. OnCreated assembles the
 * tree, and CreateTabs fills the tabs field on the way, which Setup reads later. Setup brings the
 * name, the community tab and the seen mark up to date; it runs when the dialog is enabled, when a
 * new name is announced and when the selected tab changes.
 */
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;

/// <summary>The dog with his name, and a tab for each kind of treat.</summary>
sealed class LuckyTreatDialog : View<bool>
{
    const float PictureSize = 420;

    readonly Localizer dogName = new() { Style = TextStyles.Heading with { Size = 39 }, MaxLines = 1, Grow = 1 };
    /// <summary>
    /// Filled by CreateTabs, regular before community. Setup finds the community tab by its last
    /// place, so a new tab must go before it.
    /// </summary>
    LuckyTreatDialogTabToggle[] tabs = [];

    ILuckyTreatService Treats => Get<ILuckyTreatService>();

    public static View CreateInfo() => new SingleButtonDialog("doghouse.info") { Picture = DogModels.Icon };

    /// <summary>
    /// The claim button of the community tab opens this dialog instead of claiming through the
    /// treat service.
    /// </summary>
    public static View CreateCommunityClaim() => new SingleButtonDialog("doghouse.post") { Picture = "mail" };

    protected override void OnCreated()
    {
        // A fraction that is shown as a percentage: .25 would read as 25.
        var chance = Get<IBalancingDataService>().Current.Constants.LuckyTreatDoubleRewardChance;
        var doubling = new Caption
        {
            Icon = "clover", IconSize = 54,
            Label = new Localizer("doghouse.doubleChance", LocalizerParams.CreateNumber(chance * 100)),
        };
        var info = new OpenUiViewWithNoResult(CreateInfo) { Label = new Localizer("doghouse.about") };
        Add(new DialogFrame
        {
            Icon = "paw", Title = new Localizer("doghouse.title"),
            Children =
            [
                new Row { Spacing = 36, Children = [CreateDog(), CreateTabs()] },
                new Row { Spacing = 36, Gather = Align.Center, Children = [doubling, info] },
            ],
        });
    }

    protected override void OnEnabled()
    {
        // The name can change while this dialog is open, as its own pencil button leads to the
        // renaming.
        Listen<RenamableNameChangedEvent>(_ => Setup());
        Setup();
    }

    Card CreateDog() => new()
    {
        Width = PictureSize + 54,
        Children =
        [
            new CardStage(new WaggingDog()) { Height = PictureSize + 18 },
            new Row
            {
                Spacing = 9, Grow = 1,
                Children =
                [
                    dogName,
                    new OpenUiViewWithNoResult(() => new ChangeDogNameDialog())
                    {
                        Icon = "pencil", AlignY = Align.Center,
                    },
                ],
            },
        ],
    };

    Tabs CreateTabs()
    {
        var regular = Treats.RegularLuckyTreatResourceBalancingAsset;
        var community = Treats.CommunityLuckyTreatResourceBalancingAsset;
        tabs =
        [
            new(regular, "doghouse.regular") { Page = () => new LuckyTreatSetupHandler(regular, CreateVideoButton()) },
            new(community, "doghouse.community")
            {
                Page = () => new LuckyTreatSetupHandler(community, new OpenUiViewWithNoResult(CreateCommunityClaim)
                {
                    Icon = "mail", Label = new Localizer("doghouse.claim"),
                }),
            },
        ];
        return new(tabs) { Width = 780, Changed = _ => Setup() };
    }

    void Setup()
    {
        dogName.Shows = LocalizerParams.CreateUnlocalizedPlainText(Treats.GetDogName());
        tabs[^1].Active = Treats.IsCommunityDogTreatFeatureAvailable();
        // First throws if no tab is on, so Setup needs a selected tab.
        var selected = tabs.First(tab => tab.IsOn).ResourceId;
        // Marks a claim for the selected tab alone, and only if it is possible now; the other kind
        // of treat stays unseen until its tab is opened.
        if (Treats.CanClaimLuckyTreat(selected, out _)) Treats.MarkLuckyTreatClaimAsSeen(selected, hasSeen: true);
    }

    VideoAdvertisementButton CreateVideoButton()
    {
        var video = new VideoAdvertisementButton(AdvertisementPlacement.LuckyTreat);
        video.SetButtonLoca(LocalizerParams.CreateText("doghouse.claim"));
        // The claim hangs on the callback's argument: true claims the treat, false ends without a
        // claim.
        video.SetAsynchronousAdWatchedCallback(watched => watched ? Treats.ClaimLuckyTreatAsync() : Task.CompletedTask);
        return video;
    }
}
