using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

sealed class ChatFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var chat = game.Service(new ChatService());
        game.Service(new ChatDrafts());
        game.AfterLogin("ChatInfo", chat.LoadRoomsAsync);
        game.Push<ChatUpdateResponse>(chat.ApplyPush);

        game.Hud(HudPlace.BottomLeft, 10, () => new HudButton("chat", "chat.title")
        {
            ActionAsync = () => chat.OpenChatPanelAsync(""),
            Components =
            [
                new UiElementRegisterer(UiElementType.ChatHudButton), new ChatUnreadMessageBadge(),
                new TrackingDialogInteractionWithName(nameof(ChatPanel)),
            ],
        }, () => game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.Chat));

        ChatScenes.Add(game);
    }
}
