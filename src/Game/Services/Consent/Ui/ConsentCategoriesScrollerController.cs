using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Consent.Ui;

/// <summary>The list of categories, as the player has switched them so far.</summary>
sealed class ConsentCategoriesScrollerController : UiNode
{
    static readonly (ConsentCategory Kind, string Icon, string Texts)[] Categories =
    [
        (ConsentCategory.StrictlyNecessary, "island", "consent.necessary"),
        (ConsentCategory.Attribution, "star", "consent.functional"),
        (ConsentCategory.CloudServicesAnalytics, "target", "consent.targeting"),
        (ConsentCategory.Performance, "chart", "consent.performance"),
        (ConsentCategory.AdNetwork, "video", "consent.personalization"),
        (ConsentCategory.SocialMedia, "people", "consent.socialMedia"),
    ];

    public ConsentCategoriesScrollerController(IConsentManagementService consent)
    {
        Rows = [.. Categories.Select(row =>
            new ConsentCategoryScrollerItemView(row.Kind, row.Icon, row.Texts, consent))];
        Add(new ScrollArea { Content = new Column { Spacing = 9, Padding = new(12, 6), Children = [.. Rows] } });
    }

    public IReadOnlyList<ConsentCategoryScrollerItemView> Rows { get; }
}

sealed class ConsentCategoryScrollerItemView : Panel
{
    readonly ToggleSlider toggle = new() { AlignY = Align.Center };

    public ConsentCategoryScrollerItemView(
        ConsentCategory category, string icon, string texts, IConsentManagementService consent)
    {
        ConsentCategory = category;
        var canBeChanged = category != ConsentCategory.StrictlyNecessary;
        toggle.SetSilently(!canBeChanged || consent.HasUserGivenConsent(category));
        toggle.IsAvailable = canBeChanged;
        toggle.Refused = () =>
            Get<IFloatingTextService>().ShowText(toggle, LocalizerParams.CreateText("consent.alwaysOn"));

        Style = Plates.Tray;
        Padding = new(24, 9);
        Children =
        [
            new Row
            {
                Spacing = 21,
                Children =
                [
                    new IconView(icon, 60) { AlignY = Align.Center },
                    new Column
                    {
                        Grow = 1, AlignY = Align.Center,
                        Children =
                        [
                            new Localizer($"{texts}.name") { Style = TextStyles.Body with { Align = TextAlign.Left } },
                            new Localizer($"{texts}.text") { Style = TextStyles.Small with { Align = TextAlign.Left } },
                        ],
                    },
                    toggle,
                ],
            },
        ];
    }

    public ConsentCategory ConsentCategory { get; }

    public bool IsSelected => toggle.IsOn;
}
