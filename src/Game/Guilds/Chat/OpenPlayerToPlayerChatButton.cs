using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

/// <summary>Opens the private room with another player. It is hidden until the chat is unlocked.</summary>
public sealed class OpenPlayerToPlayerChatButton : Button
{
    public OpenPlayerToPlayerChatButton()
    {
        Icon = "chat";
        Label = new Localizer("chat.write");
    }

    /// <summary>Call it once the button is part of a view.</summary>
    public void Setup(long chatPartnerPlayerId, string chatPartnerName, CustomizableProfilePictureData picture)
    {
        var chat = Get<IChatService>();
        Active = Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Chat);
        ActionAsync = () => chat.OpenChatPanelAsync(chat.AddNewChatRoom(chatPartnerPlayerId, chatPartnerName, picture));
    }
}
