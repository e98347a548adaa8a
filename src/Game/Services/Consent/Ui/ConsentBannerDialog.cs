using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Consent.Ui;

/// <summary>The question of the first start. Whoever leaves it without an answer has agreed to nothing.</summary>
sealed class ConsentBannerDialog : View<bool>
{
    readonly IConsentManagementService consent;
    readonly RejectAllConsentCategoriesButton reject;
    readonly MessageFrame frame;

    public ConsentBannerDialog(IConsentManagementService consent, UiStackingCategory layer)
    {
        this.consent = consent;
        StackingCategory = layer;
        reject = new(consent);
        var texts = ConsentTexts.Banner;
        frame = Add(new MessageFrame(texts.BannerNoticeText, [],
            reject,
            new Button { Label = new Localizer(texts.ManageMySettingsText), ActionAsync = ManagePreferencesAsync },
            new AcceptAllConsentCategoriesButton(consent, texts.AcceptAllText))
        {
            Icon = "lock", Picture = "book", CanClose = false, MaxWidth = 1110,
        });
    }

    public override UiStackingCategory StackingCategory { get; }

    public override bool ClosesOnBackgroundTap => false;

    public override void OnEscape() => InBackground(reject.PressAsync);

    async Task ManagePreferencesAsync()
    {
        frame.Opacity = 0;
        try
        {
            await consent.ShowConsentBannerAsync();
            if (!consent.HasSavedConsentSettings && !Stage.Loop.IsQuitting) await reject.PressAsync();
        }
        finally
        {
            CompleteWithDefault();
        }
    }
}
