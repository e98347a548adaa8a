/*
 * Wires the inbox into the game: its services, the game state steps and the push that feed them,
 * the HUD button and the scenes. At each Inbox step the inbox takes the state's titles and the
 * blog starts a version check in the background; in between, pushes go to the inbox.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox.News;
using Kestrel.Tidewood.Game.Inbox.Ui;
using Kestrel.Tidewood.Game.Inbox.VessaMessages;
using Kestrel.Tidewood.Game.Profile.Accounts;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>Letters with the rewards that come with them, and the news.</summary>
sealed class InboxFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // The inbox registers this watcher for its message type. The dialog is passed as a
        // factory, so each opening gets a new one.
        var connectMail = game.Service(new InboxWatcherCommunityPageConnectMail(() => new EmailLoginRegisterDialog()));
        var inbox = game.Service(new InboxService(connectMail));
        game.Service(new VessaMessageListener());
        game.GameState(GameStateStep.Inbox, state => inbox.SetInboxMessageTitles(state.InboxMessage));
        game.Push<InboxUpdateResponse>(inbox.ApplyPush);

        var blog = game.Service(new BlogService(game.Options.Settings));
        game.GameState(GameStateStep.Inbox, _ => blog.RefreshInBackground());

        game.Hud(HudPlace.BottomLeft, 30, () => new InboxHudButton(),
            () => game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.Inbox));
        new InboxScenes(game).Add();
    }
}
