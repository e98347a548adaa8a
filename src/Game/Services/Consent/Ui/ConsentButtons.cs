/*
 * Provides the buttons that open the preferences or settle the decision. A ConsentDecisionButton
 * subclass supplies only its Choices; the shared RunAsync writes them to the service, saves them
 * and completes the dialog above it.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Consent.Ui;

/// <summary>Opens the consent preferences from any dialog.</summary>
public sealed class OpenConsentPreferencesDialogButton : Button
{
    protected override void OnEnabled()
    {
        // Looked up each time the button is enabled; in a private run a press shows a text instead
        // of the preferences.
        IsAvailable = !Get<IConsentManagementService>().IsPrivate;
        Refused = () => Get<IFloatingTextService>().ShowText(this, LocalizerParams.CreateText("consent.private"));
        base.OnEnabled();
    }

    protected override Task RunAsync() => Get<IConsentManagementService>().ShowConsentBannerAsync();
}

/// <summary>Saves a decision and closes its dialog.</summary>
abstract class ConsentDecisionButton : Button
{
    readonly IConsentManagementService consent;

    protected ConsentDecisionButton(IConsentManagementService consent, string text)
    {
        this.consent = consent;
        Label = new Localizer(text);
        Colors = Palette.Orange;
        MinWidth = 300;
    }

    /// <summary>
    /// Read when the button is pressed, not when it is built, so it can reflect the switches as
    /// they stand then.
    /// </summary>
    protected abstract IEnumerable<(ConsentCategory Category, bool IsConsenting)> Choices { get; }

    /// <summary>
    /// Covers the whole enum, so it includes None and StrictlyNecessary, which
    /// ConsentManagementService skips for lack of an id.
    /// </summary>
    protected static IEnumerable<(ConsentCategory, bool)> ForAll(bool isConsenting) =>
        Enum.GetValues<ConsentCategory>().Select(category => (category, isConsenting));

    protected sealed override Task RunAsync()
    {
        // All choices are written before the save, because saving announces the change and
        // listeners should not meet a half-written decision.
        foreach (var (category, isConsenting) in Choices) consent.SetConsentStatus(category, isConsenting);
        consent.SaveConsentSettings();
        // True means that a decision was saved, not that consent was given, so rejecting
        // everything completes with true as well. Without such a view above, nothing is closed.
        FindAbove<View<bool>>()?.Complete(true);
        return Task.CompletedTask;
    }
}

sealed class AcceptAllConsentCategoriesButton(IConsentManagementService consent, string text)
    : ConsentDecisionButton(consent, text)
{
    protected override IEnumerable<(ConsentCategory, bool)> Choices => ForAll(true);
}

sealed class RejectAllConsentCategoriesButton(IConsentManagementService consent)
    : ConsentDecisionButton(consent, ConsentTexts.Preferences.RejectAllButtonText)
{
    protected override IEnumerable<(ConsentCategory, bool)> Choices => ForAll(false);
}

sealed class SaveConsentCategoriesButton : ConsentDecisionButton
{
    readonly ConsentCategoriesScrollerController categories;

    public SaveConsentCategoriesButton(
        IConsentManagementService consent, ConsentCategoriesScrollerController categories)
        : base(consent, ConsentTexts.Preferences.SavePreferencesButtonText)
    {
        this.categories = categories;
        // Runs after the base constructor and so replaces the orange set there.
        Colors = Palette.Blue;
    }

    /// <summary>
    /// Passes on one entry per row. A category without a row keeps its value, unless it shares its
    /// id with one that has a row.
    /// </summary>
    protected override IEnumerable<(ConsentCategory, bool)> Choices =>
        categories.Rows.Select(row => (row.Data.ConsentCategory, row.IsSelected));
}
