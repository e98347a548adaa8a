/*
 * Lays out the category switches above the reject, save and accept buttons, and completes with
 * true once one of these has saved a decision. After closing, it compares the rows with their
 * opening state to see whether unsaved changes were lost.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Consent.Ui;

/// <summary>
/// A switch for each category. Nothing changes until one of the buttons below them is pressed; whoever leaves without
/// that is told so.
/// </summary>
sealed class ConsentPreferencesDialog : View<bool>
{
    readonly ConsentCategoriesScrollerController categories;

    public ConsentPreferencesDialog(IConsentManagementService consent, UiStackingCategory layer)
    {
        StackingCategory = layer;
        var texts = ConsentTexts.Preferences;
        // Created before the frame because the frame shows it and the save button reads it; both
        // must hold the same instance, or the button would save other switches than those on
        // screen.
        categories = new(consent, texts.ConsentPreferenceGroups) { Grow = 1 };
        Add(new DialogFrame
        {
            Width = 1290, MaxHeight = 990, Icon = "lock", Title = new Localizer(texts.TitleText), Spacing = 15,
            Children =
            [
                new Localizer(texts.DescriptionText) { Margin = new(30, 0) },
                categories,
                new Row
                {
                    Gather = Align.Center, Spacing = 30,
                    Children =
                    [
                        new RejectAllConsentCategoriesButton(consent) { Active = texts.ShowRejectAllButton },
                        new SaveConsentCategoriesButton(consent, categories),
                        new AcceptAllConsentCategoriesButton(consent, texts.AcceptAllButtonText),
                    ],
                },
            ],
        });
    }

    public override UiStackingCategory StackingCategory { get; }

    /// <summary>
    /// Starts waiting as the dialog starts and goes on once Result is there.
    /// </summary>
    protected override void OnStarted() => InBackground(async () =>
    {
        var isSaved = await Result;
        // The notice appears only if a change was really dropped. Turning Performance on and then
        // leaving shows it; turning it back off first doesn't, and neither does leaving because
        // the game quits.
        if (isSaved || Stage.Loop.IsQuitting || !categories.Rows.Any(row => row.HasChanged)) return;
        Get<IFloatingTextService>().ShowText(categories, LocalizerParams.CreateText("consent.notSaved"));
    });
}
