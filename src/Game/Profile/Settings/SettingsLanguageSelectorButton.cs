/*
 * Opens a selection of the languages that are available for the player, with the loaded one
 * marked, and switches to the chosen one. The culture code is the key of each entry, so the
 * dialog's answer goes straight to the localization service.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings;

sealed class SettingsLanguageSelectorButton : Button
{
    protected override async Task RunAsync()
    {
        var localization = Get<ILocalizationService>();
        var offered =
            from language in localization.AvailableLanguages
            where language.IsAvailableForPlayer
            select new SelectionData(
                language.CultureCode, "", LocalizerParams.CreateText(language.LanguageLocalizationKey),
                IsSelected: language.CultureCode == localization.CultureCodeFromLoadedLanguage);
        var chosen = await SelectionDialog.ShowSelectionAsync(
            Get<IUiStackingService>(), [.. offered], LocalizerParams.CreateText("settings.language"));
        // An empty answer leaves the language as it is.
        if (chosen != "") localization.TrySetLanguage(chosen);
    }
}
