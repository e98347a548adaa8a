using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>Acts on each new message of one type as soon as it arrives.</summary>
abstract class AInboxWatcher : GameService
{
    public abstract InboxMessageType MessageType { get; }

    public void OnMessageUpdated(InboxMessageTitleParam title, MessageUpdateType update)
    {
        if (update == MessageUpdateType.Added) ExecuteInBackground(title);
    }

    /// <summary>True has the message deleted.</summary>
    protected abstract Task<bool> ExecuteAsync(InboxMessageTitleParam title);

    void ExecuteInBackground(InboxMessageTitleParam title) => Guard.InBackground(async () =>
    {
        if (await ExecuteAsync(title)) await Get<IInboxService>().DeleteInboxMessageAsync(title.MessageId);
    });
}

/// <summary>Opens a dialog when the server asks for an e-mail address; one at a time.</summary>
sealed class InboxWatcherCommunityPageConnectMail(Func<View<bool>> viewToShow) : AInboxWatcher
{
    readonly BackgroundTask opening = new();

    public override InboxMessageType MessageType => InboxMessageType.OpenEmailConnectDialog;

    protected override Task<bool> ExecuteAsync(InboxMessageTitleParam title)
    {
        opening.StartUnlessRunning(() => Get<IUiStackingService>().AskAsync(viewToShow()));
        return Task.FromResult(true);
    }
}
