/*
 * Offers founding or saving below a guild form, depending on whether the player has a guild, and
 * turns server refusals into messages. CreateAsync checks the cost and the texts, has the server
 * check the name and settings, asks for confirmation and only then founds the guild. SaveAsync
 * sends the form's settings and closes the edit dialog. Both run their requests inside
 * HandleNetworkExceptionAsync, which marks the field at fault or ends the editing. A changed
 * emblem takes its own way through SaveEmblemAsync and doesn't wait for the save button.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Forms;

/// <summary>The button below a guild form: it founds the guild, or saves the changes to the own.</summary>
sealed class CreateOrUpdateGuildButton : UiNode
{
    const string GeneralError = "refusals.other";

    readonly GuildForm form;
    readonly CostButton create;
    readonly Button save;

    public CreateOrUpdateGuildButton(GuildForm form)
    {
        this.form = form;
        AlignX = Align.Center;
        Children =
        [
            create = new GuildCostButton { LeadsToQuestion = true, ActionAsync = CreateAsync },
            save = new()
            {
                Label = new Localizer("guildForm.saveChanges"), Colors = Palette.Orange, MinWidth = 360,
                ActionAsync = SaveAsync,
            },
        ];
        form.Emblem.GuildEmblemUpdated += () => InBackground(SaveEmblemAsync);
    }

    IGuildService Guilds => Get<IGuildService>();

    /// <summary>
    /// Being a member isn't enough; the player also needs the right to update the guild.
    /// </summary>
    bool IsInEditMode => Guilds.IsPlayerInGuild
        && Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.UpdateGuild);

    protected override void OnEnabled()
    {
        // Without a guild only the create button shows, and with the right to update only the save
        // button. A member without that right sees neither.
        create.Active = !Guilds.IsPlayerInGuild;
        save.Active = IsInEditMode;
    }

    async Task CreateAsync()
    {
        var guilds = Guilds;
        var views = Get<IUiStackingService>();
        var cost = Get<IBalancingDataService>().Current.Guild.Cost;
        if (!await Get<IRequirementService>().CanPayAsync(cost)) return;
        // Checked again after the wait for CanPayAsync, during which the form may have been
        // destroyed.
        if (IsDestroyed || !form.NameInput.IsTextValid() || !form.DescriptionInput.IsTextValid()) return;
        // Name and settings are read once, so that what the server checks, the dialog shows and
        // the guild is founded with are the same, even if the form changes meanwhile.
        var name = form.GuildName;
        var settings = form.GetSelectedGuildInformation();
        await HandleNetworkExceptionAsync(async () =>
        {
            await Get<IGuildManagement>().CheckGuildInfoAsync(name, settings);
            if (IsDestroyed) return;
            // The question stays open while the guild is founded and is disposed of when this
            // block ends, even by an exception. That happens before the handler outside deals with
            // the refusal, so its message reaches the form.
            await using var question = views.Open(new GuildCreationConfirmationDialog(name, settings));
            if (await question.Instance.Result) await guilds.CreateGuildAsync(name, settings);
        });
    }

    async Task SaveAsync()
    {
        var guilds = Guilds;
        var settings = form.GetSelectedGuildInformation();
        if (!form.DescriptionInput.IsTextValid()) return;
        await HandleNetworkExceptionAsync(async () =>
        {
            await guilds.UpdateGuildAsync(settings);
            // Reached only if the update went through; a refused text leaves the dialog open.
            CloseEditDialog();
        });
    }

    /// <summary>Without what else was changed in the form and not saved yet.</summary>
    async Task SaveEmblemAsync()
    {
        // While a guild is being founded there is nothing to save to; the emblem then goes along
        // with CreateAsync.
        if (!IsInEditMode) return;
        var guilds = Guilds;
        // Starts from the guild's present settings and not from the form, and replaces only the
        // emblem.
        var settings = GuildSettings.Of(guilds.CurrentGuild!).With(form.Emblem.GetCurrentSelectedEmblemOptions());
        await Get<IPlayerRequests>().TryAsync(guilds.UpdateGuildAsync(settings), form.Emblem.WindowBounds.Center);
    }

    /// <summary>The form stays for what the player can put right. An unknown refusal is passed on.</summary>
    async Task HandleNetworkExceptionAsync(Func<Task> request)
    {
        var floatingTexts = Get<IFloatingTextService>();
        try
        {
            await request();
        }
        catch (Exception failure) when (failure.IsRequestFailure())
        {
            // A request failure of another type gives null, matches no code below and so ends as
            // the general error.
            var status = (failure as NetworkException)?.StatusCode;
            if (status == StatusCode.NameInUse) form.NameInput.Refuse(CreateText("guildForm.nameInUse"));
            else if (status == StatusCode.NameBlocked) form.NameInput.Refuse(CreateText("guildForm.profanity"));
            else if (status == StatusCode.TextBlocked) form.DescriptionInput.Refuse(CreateText("guildForm.profanity"));
            else
            {
                // A missing right is fully explained by its message, so it isn't thrown on.
                // Anything else is shown, closes the dialog and is then rethrown for the caller.
                var isKnown = status == StatusCode.GuildMemberNotAuthorized;
                await floatingTexts.ShowTextAsync(this, CreateText(isKnown ? "guildForm.notAuthorized" : GeneralError));
                CloseEditDialog();
                if (!isKnown) throw;
            }
        }
    }

    /// <summary>
    /// Does nothing while founding, when the form has no edit dialog above it.
    /// </summary>
    void CloseEditDialog() => FindAbove<GuildEditDialog>()?.CompleteWithDefault();
}
