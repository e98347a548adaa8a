/*
 * Holds the chosen guild language and lets the player pick another from a dialog.
 * GetSelectedLanguage is the one source for the display, the dialog's marked entry and the form
 * that reads it. OnEnabled stores its result in chosen, which from then on wins over the guild and
 * the game. A pick replaces chosen, refreshes the text and raises SelectedLanguageChanged.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Forms;

/// <summary>The language that a guild speaks, or in which guilds are searched.</summary>
sealed class GuildLanguageSelector : SelectionField
{
    GuildLanguage? chosen;

    public GuildLanguageSelector() : base(new IconView("chat", 45)) => ActionAsync = ChooseAsync;

    public event Action? SelectedLanguageChanged;

    GuildType Choices => Get<IBalancingDataService>().Current.Guild;

    /// <summary>
    /// Begins with the language of the player's guild, or else of the game. It is what the field shows, even if
    /// somebody else has changed the guild's language meanwhile.
    /// </summary>
    public GuildLanguage GetSelectedLanguage()
    {
        if (chosen is not null) return chosen;
        // Without a guild the game's language is used if guilds can have it, else the first on the
        // list, which therefore mustn't be empty.
        if (Get<IGuildService>().CurrentGuild is not { } guild)
            return Choices.GetGuildLanguage(Get<ILocalizationService>().LanguageCodeFromLoadedLanguage)
                ?? Choices.AvailableLanguages[0];
        if (Choices.GetGuildLanguage(guild.Language) is { } spoken) return spoken;
        Log.Error<GuildLanguageSelector>($"Could not find guild language for {guild.Language}");
        return Choices.AvailableLanguages[0];
    }

    void Show() => Shows = CreateText(GetSelectedLanguage().NameKey);

    protected override void OnEnabled()
    {
        chosen = GetSelectedLanguage();
        Show();
    }

    async Task ChooseAsync()
    {
        // Kept across the wait, so that the returned id is looked up in the same list that was
        // offered.
        var choices = Choices;
        var selected = GetSelectedLanguage().LanguageId;
        var id = await SelectionDialog.ShowSelectionAsync(
            Get<IUiStackingService>(),
            [.. choices.AvailableLanguages.Select(language => new SelectionData(
                language.LanguageId, "", CreateText(language.NameKey),
                language.LanguageId.Equals(selected, StringComparison.OrdinalIgnoreCase)))],
            CreateText("guildForm.language"));
        // An id that matches no language leaves the choice alone and raises no event.
        if (IsDestroyed || choices.GetGuildLanguage(id) is not { } picked) return;
        chosen = picked;
        Show();
        // Raised after chosen is set, so listeners already read the new language. Picking the same
        // one again raises it too.
        SelectedLanguageChanged?.Invoke();
    }
}
