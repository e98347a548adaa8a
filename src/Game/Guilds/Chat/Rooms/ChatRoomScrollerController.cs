/*
 * Shows the chat rooms in a list, or a placeholder when there are none. While it listens, each of
 * four chat events has ShowChatRooms read the rooms anew from the chat service, so the list is
 * replaced as a whole and never patched. Cells report a chosen room's id through
 * OnChatRoomSelected, and they share the one context menu that TryCloseContextMenu hides.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Rooms;

/// <summary>The panel's first page: all rooms.</summary>
sealed class ChatRoomScrollerController : UiNode
{
    readonly RecyclingList<ChatRoomParam> list;
    readonly ChatRoomContextMenuHandler contextMenu = new();
    readonly Column noRooms = new()
    {
        Gather = Align.Center, Spacing = 21, Padding = 60,
        Children = [new IconView("chat", 150), new Localizer("chat.noRooms") { Style = TextStyles.Soft }],
    };

    public ChatRoomScrollerController()
    {
        // The event is looked up when a cell calls back, so handlers that subscribe after
        // construction are reached too.
        var cell = new CellTemplate<ChatRoomParam>(() =>
            new ChatRoomCellView(id => OnChatRoomSelected?.Invoke(id), contextMenu.ShowContextMenu));
        list = new() { Spacing = 15, Padding = 15, Template = _ => cell };
        Children = [new Panel { Style = Plates.Tray }, list, noRooms, contextMenu];
    }

    public event Action<string>? OnChatRoomSelected;

    /// <summary>False if none was open.</summary>
    public bool TryCloseContextMenu()
    {
        var wasOpen = contextMenu.Active;
        contextMenu.Active = false;
        return wasOpen;
    }

    protected override void OnEnabled()
    {
        Listen<ChatRoomReadEvent>(_ => ShowChatRooms());
        Listen<ChatRoomAddedOrRemovedEvent>(_ => ShowChatRooms());
        Listen<ChatMessageReceivedEvent>(_ => ShowChatRooms());
        Listen<ChatRoomsInitializedEvent>(_ => ShowChatRooms());
        ShowChatRooms();
    }

    void ShowChatRooms()
    {
        list.Items = Get<IChatService>().GetAllChatRooms();
        // Every refresh returns to the top, even one caused by a new message.
        list.Scroll = 0;
        noRooms.Active = list.Items.Count == 0;
    }
}
