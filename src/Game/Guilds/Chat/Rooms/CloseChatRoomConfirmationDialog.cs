/*
 * Asks whether the chat with one player should be closed, and completes with true for the red
 * button or false for cancel. The constructor lays out the dialog with the partner's name, while
 * the picture waits for OnCreated, which is why the partner is kept in a field.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Rooms;

/// <summary>True closes the room.</summary>
sealed class CloseChatRoomConfirmationDialog : View<bool>
{
    readonly CustomizableProfilePicture picture = new(150);
    readonly ChatPlayerInfoParam partner;

    public CloseChatRoomConfirmationDialog(ChatPlayerInfoParam partner)
    {
        this.partner = partner;
        var cancel = new Button { MinWidth = 270, Label = new Localizer("dialogs.cancel") };
        var close = new Button { MinWidth = 270, Label = new Localizer("chat.close.yes"), Colors = Palette.Red };
        (cancel.Action, close.Action) = (() => Complete(false), () => Complete(true));
        // The name is set through Shows because it comes from the player's data, while the title,
        // the question and the button labels are given as keys.
        Add(new DialogFrame
        {
            Width = 870, Icon = "chat", Title = new Localizer("chat.close.title"),
            Children =
            [
                picture,
                new Localizer { Shows = PlayerNames.ToText(partner.PlayerName), Style = TextStyles.Heading },
                new Localizer("chat.close.text") { Margin = new(45, 0, 45, 15) },
                new Row { Gather = Align.Center, Spacing = 30, Children = [cancel, close] },
            ],
        });
    }

    protected override void OnCreated() => picture.Setup(partner.Visual);
}
