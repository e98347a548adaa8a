/*
 * Gathers a guild's settings in one form that serves both for founding and for editing. The
 * selectors and inputs hold the values, and GetSelectedGuildInformation collects them when the
 * button below, or a save, asks for them. The form remembers the guild's settings from the time of
 * filling in former, so that its own changes can be told from those made elsewhere. Reload
 * therefore renews former together with the fields. GuildEditDialog wraps the form for members and
 * closes once the guild is lost.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Emblems;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Forms;

/// <summary>A guild's settings: for founding one, and for changing the own.</summary>
sealed class GuildForm : Column
{
    readonly GuildJoinPolicySelector joinPolicy = new();
    readonly GuildRequiredLevelSelector requiredLevel = new();
    readonly GuildLanguageSelector language = new();
    readonly CountrySelector country = new() { IsGuildCountry = true };
    readonly GuildNameText fixedName = new()
    {
        Style = TextStyles.Heading with { Size = 42, Align = TextAlign.Left }, Margin = new(12, 0),
    };

    /// <summary>Those of the player's guild when the fields were filled.</summary>
    GuildSettings former = new();

    /// <summary>
    /// Field and property initializers run before this body, so the inputs exist by now. The button
    /// needs that, as it subscribes to Emblem's event in its own constructor.
    /// </summary>
    public GuildForm()
    {
        Spacing = 21;
        var fields = new Column
        {
            Grow = 1, Spacing = 12,
            Children =
            [
                Field("guildForm.name", new UiNode { Height = 78, Children = [NameInput, fixedName] }),
                Field("guildForm.description", DescriptionInput),
                new Grid
                {
                    Spacing = new(36, 12),
                    Children =
                    [
                        Field("guildForm.joinPolicy", joinPolicy), Field("guildForm.requiredLevel", requiredLevel),
                        Field("guildForm.language", language), Field("guildForm.country", country),
                    ],
                },
            ],
        };
        Children =
        [
            new Panel
            {
                Style = Plates.Tray, Grow = 1, Padding = new(30, 21, 36, 27),
                Children = [new Row { Spacing = 42, Children = [Emblem, fields] }],
            },
            new CreateOrUpdateGuildButton(this),
        ];
    }

    public ValidatedInputField NameInput { get; } = new()
    {
        Hint = new Localizer("guildForm.name.hint"), Tools = [new InputFieldCharacterLimitDisplay()],
    };

    public EditGuildDescriptionInputField DescriptionInput { get; } = new()
    {
        AllowsLines = true, Height = 132,
        Hint = new Localizer("guildForm.description.hint"), Tools = [new InputFieldCharacterLimitDisplay()],
    };

    public GuildEmblemSelector Emblem { get; } = new() { Width = 420 };

    /// <summary>A guild's name never changes.</summary>
    public string GuildName => Get<IGuildService>().CurrentGuild?.Name ?? NameInput.GetText();

    /// <summary>Another officer may have changed meanwhile what wasn't changed here.</summary>
    public GuildSettings GetSelectedGuildInformation()
    {
        // The form has no field for the internal notice, so it is carried over from former; left
        // out, it would look like a notice that the player had emptied.
        var selected = new GuildSettings
        {
            Language = language.GetSelectedLanguage().LanguageId,
            JoinPolicy = joinPolicy.GetSelectedJoinPolicy(),
            MinJoinLevel = requiredLevel.GetSelectedRequiredLevel(),
            Description = DescriptionInput.GetText(),
            InternalNotice = former.InternalNotice,
            CountryCode = country.SelectedCountryCode,
        }.With(Emblem.GetCurrentSelectedEmblemOptions());
        // Hands over three states: what the form holds, what it began with and what the guild has
        // now. When founding there is nothing to compare with, and the form's values are used as
        // they are.
        return Get<IGuildService>().CurrentGuild is { } guild
            ? selected.ChangedFrom(former, GuildSettings.Of(guild))
            : selected;
    }

    /// <summary>Fills the fields anew.</summary>
    public void Reload()
    {
        // Taken at the same time as the fields are filled. With an older former, values that were
        // merely reloaded would pass for the player's changes.
        RememberSettings();
        Emblem.Reload();
        DescriptionInput.Reload();
        joinPolicy.Reload();
        requiredLevel.Reload();
        country.Reload();
    }

    protected override void OnCreated()
    {
        var rules = Get<IBalancingDataService>().Current.Guild;
        // The patterns come from the design data, which is why they are set here and not in the
        // initializers.
        NameInput.Setup(rules.NamePattern);
        DescriptionInput.Setup(rules.DescriptionPattern);
        RememberSettings();
    }

    protected override void OnEnabled()
    {
        // Name text and name input share one place, and exactly one of them is active: the text
        // for members, the input for founders.
        fixedName.Active = Get<IGuildService>().IsPlayerInGuild;
        NameInput.Active = !fixedName.Active;
    }

    /// <summary>
    /// Without a guild this gives empty settings, so former is never null.
    /// </summary>
    void RememberSettings() =>
        former = Get<IGuildService>().CurrentGuild is { } guild ? GuildSettings.Of(guild) : new();

    static Column Field(string caption, UiNode input) => new()
    {
        Spacing = 6,
        Children =
        [
            new Localizer(caption) { Style = TextStyles.Soft with { Align = TextAlign.Left }, Margin = new(12, 0) },
            input,
        ],
    };
}

/// <summary>Begins with the description of the player's guild.</summary>
sealed class EditGuildDescriptionInputField : ValidatedInputField
{
    /// <summary>
    /// Replaces whatever has been typed. Without a guild the field becomes empty.
    /// </summary>
    public void Reload() => Text = Get<IGuildService>().CurrentGuild?.Description ?? "";

    protected override void OnCreated() => Reload();
}

/// <summary>
/// Completes with the default result when the guild is lost, and likewise when the button in its
/// form calls CompleteWithDefault, so the result doesn't tell whether anything was saved.
/// </summary>
sealed class GuildEditDialog : View<bool>
{
    public GuildEditDialog() => Add(new DialogFrame
    {
        Width = 1620, Icon = "pencil", Title = new Localizer("guildForm.editTitle"), Children = [new GuildForm()],
    });

    protected override void OnEnabled()
    {
        // The event covers a loss while the dialog is open; the direct call after it covers one
        // that happened before the dialog was enabled.
        Listen<GuildUpdatedEvent>(_ => CloseIfGuildIsLost());
        CloseIfGuildIsLost();
    }

    /// <summary>The form would offer to found a new one.</summary>
    void CloseIfGuildIsLost()
    {
        if (!Get<IGuildService>().IsPlayerInGuild) CompleteWithDefault();
    }
}
