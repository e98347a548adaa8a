using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox.VessaMessages;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>Letters, and the rewards that come with them.</summary>
sealed class InboxFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var connectMail = game.Service(new InboxWatcherCommunityPageConnectMail(ConnectMailDialog));
        var inbox = game.Service(new InboxService(connectMail));
        game.Service(new VessaMessageListener());
        game.GameState(GameStateStep.Inbox, state => inbox.SetInboxMessageTitles(state.InboxMessage));
        game.Push<InboxUpdateResponse>(inbox.ApplyPush);
        game.Scene("inbox/connect-mail", ConnectMailDialog);
    }

    static SingleButtonDialog ConnectMailDialog() => new("inbox.connectMail") { Picture = "mail" };
}
