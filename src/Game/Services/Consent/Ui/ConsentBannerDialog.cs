/*
 * Asks for the first decision with three buttons: two save an answer for all categories and close
 * the dialog, the third goes on to the preferences. Leaving with Escape writes no choice.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Consent.Ui;

/// <summary>
/// The question of the first start. Whoever leaves it without an answer has agreed to nothing, and is asked again at
/// the next start.
/// </summary>
sealed class ConsentBannerDialog : View<bool>
{
    readonly IConsentManagementService consent;
    readonly MessageFrame frame;

    public ConsentBannerDialog(IConsentManagementService consent, UiStackingCategory layer)
    {
        this.consent = consent;
        StackingCategory = layer;
        var texts = ConsentTexts.Banner;
        frame = Add(new MessageFrame(texts.BannerNoticeText, [],
            new RejectAllConsentCategoriesButton(consent),
            new Button { Label = new Localizer(texts.ManageMySettingsText), ActionAsync = ManagePreferencesAsync },
            new AcceptAllConsentCategoriesButton(consent, texts.AcceptAllText))
        {
            Icon = "lock", Picture = "book", CanClose = false, MaxWidth = 1110,
        });
    }

    public override UiStackingCategory StackingCategory { get; }

    public override bool ClosesOnBackgroundTap => false;

    public override void OnEscape() => Leave();

    async Task ManagePreferencesAsync()
    {
        // Only hides the banner, which stays open underneath until the preferences have ended.
        frame.Opacity = 0;
        try
        {
            await consent.ShowConsentBannerAsync();
        }
        finally
        {
            // Closes the banner however the preferences ended, even by an exception, so it can't
            // remain open and invisible. A choice made there has already been saved by its own
            // button.
            CompleteWithDefault();
        }
    }
}
