/*
 * Opens guild dialogs and guild notices through the UI stacking service. The returned tasks follow
 * the views, so awaiting one waits for its dialog.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

sealed class GuildDialogs : GameService, IGuildDialogs
{
    IUiStackingService Views => Get<IUiStackingService>();

    public Task ShowGuildDialogAsync(GuildDialogTabType tabType) => Views.AskAsync(new GuildDialog(tabType));

    public async Task ShowProfileAsync(long guildId)
    {
        // The view is disposed on every way out, also when loading fails.
        await using var dialog = Views.Open(new GuildProfileDialog());
        try
        {
            // Lasts until the dialog ends. Request failures on the way become a refusal message;
            // other exceptions reach the caller.
            await dialog.Instance.ShowProfileAsync(guildId);
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            Get<IPlayerRequests>().ShowRefusal(trouble);
        }
    }
}

sealed class GuildErrorDialogHelper : GameService, IGuildErrorDialogHelper
{
    public Task ShowGuildFullInfoDialogAsync() => ShowInfoDialogAsync("guildDialog.full", "friends");

    public Task ShowGuildMinLevelNotMetInfoDialogAsync() => ShowInfoDialogAsync("guildDialog.levelTooLow", "star");

    Task ShowInfoDialogAsync(string texts, string picture) =>
        Get<IUiStackingService>().AskAsync(new SingleButtonDialog(texts) { Picture = picture });
}
