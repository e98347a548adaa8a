using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

sealed class GuildDialogs : GameService, IGuildDialogs
{
    public bool IsGuildDialogOpen => Views.Views.OfType<GuildDialog>().Any();

    IUiStackingService Views => Get<IUiStackingService>();

    /// <summary>If it is open already, the dialogs in front of it close, and it goes to the tab.</summary>
    public Task ShowGuildDialogAsync(GuildDialogTabType tabType)
    {
        if (Views.Views.OfType<GuildDialog>().FirstOrDefault() is not { } open)
            return Views.AskAsync(new GuildDialog(tabType));
        foreach (var view in Views.Views.SkipWhile(view => view != open).Skip(1).ToList())
            if (view.StackingCategory == UiStackingCategory.Dialog) view.CompleteWithDefault();
        return open.ShowGuildDialogAsync(tabType);
    }

    public async Task ShowProfileAsync(long guildId)
    {
        GuildPublicInfoResponse info;
        try
        {
            info = await Get<IGuildService>().GetPublicGuildInfoAsync(guildId);
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            Get<IPlayerRequests>().ShowRefusal(trouble);
            return;
        }
        await Views.AskAsync(new GuildProfileDialog(info));
    }
}

sealed class GuildErrorDialogHelper : GameService, IGuildErrorDialogHelper
{
    public Task ShowGuildFullInfoDialogAsync() => ShowInfoDialogAsync("guildDialog.full", "friends");

    public Task ShowGuildMinLevelNotMetInfoDialogAsync() => ShowInfoDialogAsync("guildDialog.levelTooLow", "star");

    Task ShowInfoDialogAsync(string texts, string picture) =>
        Get<IUiStackingService>().AskAsync(new SingleButtonDialog(texts) { Picture = picture });
}
