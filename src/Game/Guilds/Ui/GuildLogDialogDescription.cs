/*
 * Shows the guild's notice, as an editable field with a save button or as plain scrolling text,
 * depending on the player's right to change the guild. Setup picks the variant and fills it; it
 * runs on enabling, on global member updates and when the notice has changed. Text that was typed
 * but not saved survives Setup, which recognises it by comparing the field with filledIn. Saving
 * sends the guild's settings with only the notice replaced.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>The guild's notice to its members. Those who may change the guild edit it in place.</summary>
public sealed class GuildLogDialogDescription : UiNode
{
    readonly ValidatedInputField input = new()
    {
        AllowsLines = true, Height = null, Grow = 1, Hint = new ReplaceGuildNameText("guildForm.defaultNotice"),
    };
    readonly Localizer staticMessage = new() { Style = TextStyles.Body with { Align = TextAlign.Left } };
    readonly UiNode inputContainer, staticContainer;
    readonly Button save;

    /// <summary>What <see cref="Setup"/> has put into the field; anything else was typed.</summary>
    string filledIn = "";

    /// <summary>
    /// The notice as Setup last read it, so that guild updates which leave it alone cause no
    /// refill.
    /// </summary>
    string? shownNotice;

    public GuildLogDialogDescription()
    {
        Height = 192;
        save = new()
        {
            Label = new Localizer("guildForm.save"), Colors = Palette.Orange, AlignY = Align.Center, Active = false,
            ActionAsync = OnSaveButtonPressedAsync,
        };
        input.Changed = _ => OnInputValueChanged();
        // Submitting goes through the button, so it does nothing while there is nothing to save.
        input.SubmittedAsync = _ => save.Active ? save.PressAsync() : Task.CompletedTask;
        Children =
        [
            inputContainer = new Row { Spacing = 18, Active = false, Children = [input, save] },
            staticContainer = new Panel
            {
                Style = Plates.Hollow, Padding = new(24, 12), Children = [new ScrollArea { Content = staticMessage }],
            },
        ];
    }

    IGuildService Guilds => Get<IGuildService>();

    protected override void OnCreated() => input.Setup(Get<IBalancingDataService>().Current.Guild.NoticePattern);

    protected override void OnEnabled()
    {
        Setup();
        Listen<GuildMemberUpdatedEvent>(update =>
        {
            // Only updates addressed to everybody are followed, not those about a single member.
            if (update.MemberPlayerId == GuildMemberUpdatedEvent.GlobalUpdateId) Setup();
        });
        Listen<GuildUpdatedEvent>(_ =>
        {
            if (Guilds.CurrentGuild?.InternalNotice != shownNotice) Setup();
        });
    }

    void Setup()
    {
        if (Guilds.CurrentGuild is not { } guild) return;
        shownNotice = guild.InternalNotice;
        var mayEdit = Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.UpdateGuild);
        inputContainer.Active = mayEdit;
        staticContainer.Active = !mayEdit;
        staticMessage.Shows = guild.InternalNotice != ""
            ? CreateUnlocalizedPlainText(guild.InternalNotice)
            : CreateText("guildForm.defaultNotice", CreateUnlocalizedPlainText(guild.Name));
        // If the player has typed Hi all over Hi and the notice changes to Raid, the field keeps
        // Hi all. A player without the right to edit has the typed text replaced.
        if (mayEdit && input.Text != filledIn) return;
        // Setting it without notice skips OnInputValueChanged, so the save button is switched off
        // by hand below.
        input.SetTextWithoutNotify(guild.InternalNotice);
        input.DeactivateInputField();
        // Read back from the field, so the later comparison is with the text as the field holds
        // it.
        filledIn = input.Text;
        save.Active = false;
    }

    /// <summary>
    /// An emptied field can't be saved, nor can a text equal to the current notice.
    /// </summary>
    void OnInputValueChanged() =>
        save.Active = input.GetText() != "" && input.GetText() != Guilds.CurrentGuild?.InternalNotice;

    async Task OnSaveButtonPressedAsync()
    {
        var guilds = Guilds;
        var requests = Get<IPlayerRequests>();
        if (guilds.IsPlayerInGuild && !input.IsTextValid()) return;
        // Taken before the request, because the player can go on typing while it runs.
        var typed = input.Text;
        var notice = input.GetText();
        if (guilds.CurrentGuild is { } guild && notice != guild.InternalNotice)
        {
            var settings = GuildSettings.Of(guild) with { InternalNotice = notice };
            // On failure filledIn stays as it was, so the text still counts as typed and can be
            // saved again.
            if (!await requests.TryAsync(guilds.UpdateGuildAsync(settings), input.WindowBounds.Center)) return;
        }
        // If Hi was sent and the field now says Hi!, save stays active and the next Setup keeps
        // Hi! as unsaved.
        filledIn = typed;
        if (input.Text == typed) save.Active = false;
    }
}
