using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Consent.Ui;

/// <summary>A switch for each category. Nothing changes until one of the buttons below them is pressed.</summary>
sealed class ConsentPreferencesDialog : View<bool>
{
    public ConsentPreferencesDialog(IConsentManagementService consent, UiStackingCategory layer)
    {
        StackingCategory = layer;
        var categories = new ConsentCategoriesScrollerController(consent) { Grow = 1 };
        Add(new DialogFrame
        {
            Width = 1290, MaxHeight = 990, Icon = "lock", Title = new Localizer("consent.title"), Spacing = 15,
            Children =
            [
                new Localizer("consent.description") { Margin = new(30, 0) },
                categories,
                new Row
                {
                    Gather = Align.Center, Spacing = 30,
                    Children =
                    [
                        new RejectAllConsentCategoriesButton(consent),
                        new SaveConsentCategoriesButton(consent, categories),
                        new AcceptAllConsentCategoriesButton(consent),
                    ],
                },
            ],
        });
    }

    public override UiStackingCategory StackingCategory { get; }
}
