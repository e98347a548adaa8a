using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Chat.Entries;
using Kestrel.Tidewood.Game.Guilds.Chat.Rooms;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

/// <summary>
/// Slides in from the left, and leaves the island to be played beside it. Its two pages are the list of rooms and one
/// room.
/// </summary>
sealed class ChatPanel : View<bool>, IUpdated
{
    public const float WidthWithMargin = Gap + Breadth + Gap;

    const float Breadth = 780, Gap = 18, SlideSeconds = .25f, FadeSeconds = .18f;

    const TidewoodFlag CloseChatWhenAnyFlagIsSet = TidewoodFlag.PlacementMode | TidewoodFlag.EditMode
        | TidewoodFlag.BuildingSelectedMode | TidewoodFlag.Fishing | TidewoodFlag.Boatyard;

    readonly ChatRoomScrollerController rooms = new();
    readonly ChatEntryScrollerController entries = new() { Grow = 1 };
    readonly ChatInput input = new();
    readonly CurrentChatRoomDisplay header = new() { Grow = 1 };
    readonly ChatUnreadMessageBadge otherRooms = new();
    readonly SignButton back;
    readonly Column roomPage;
    readonly Panel plate;
    ChatEntryDataHolder holder = null!;
    double selectionEnd;

    /// <summary>The panel's own copy: the service forgets its selection before the panel is gone.</summary>
    string shownRoom = "";

    /// <summary>Something came while the player had scrolled up, and wasn't in sight since.</summary>
    bool hasMoreBelow;

    public ChatPanel()
    {
        back = new(SignShape.Left, Palette.Blue, 75)
        {
            AlignY = Align.Center, Sound = "back", Action = BackToRooms, Components = [otherRooms],
        };
        var close = new SignButton(SignShape.Cross, Palette.Red, 75)
        {
            AlignY = Align.Center, Action = CloseChatPanel,
        };
        roomPage = new() { Spacing = 18, Children = [entries, input] };
        var top = new Row { Height = 102, Spacing = 18, Children = [back, header, close] };
        var pages = new UiNode { Grow = 1, Children = [rooms, roomPage] };
        plate = Add(new Panel
        {
            Style = Plates.Dialog, Width = Breadth, AlignX = Align.Start, Margin = Gap, Padding = 24,
            Children = [new Column { Spacing = 15, Children = [top, pages] }],
        });
        plate.Add(new OffScreenIndicatorEdgeRectsRegisterer(plate));
        rooms.OnChatRoomSelected += SelectChatRoom;
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Chat;
    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    IChatService Chat => Get<IChatService>();

    /// <summary>Does nothing while the room that was selected before is still coming into sight.</summary>
    /// <param name="chatRoomId">Empty, or unknown, shows the list of rooms.</param>
    public void SelectChatRoom(string chatRoomId)
    {
        if (Stage.Loop.Now < selectionEnd) return;
        selectionEnd = Stage.Loop.Now + (Shown.IsCompleted ? FadeSeconds : SlideSeconds);
        Chat.SetSelectedChatRoomId(chatRoomId);
        ShowRoomSelectionOrLastSelectedRoom();
    }

    public void Update(float delta) => hasMoreBelow &= !entries.ShowsEnd;

    public void CloseChatPanel() => CompleteWithDefault();

    /// <summary>Closes the private room that is shown, without a question.</summary>
    public void CloseSelectedChatRoom() => Guard.InBackground(async () =>
    {
        var chat = Chat;
        if (!chat.TryGetChatRoom(shownRoom, out var room) || !room.IsPrivate) return;
        await chat.ClosePlayerToPlayerChatRoomAsync(room.PartnerId);
        if (chat.IsChatRoomOpen(room.ChatRoomId)) chat.SetSelectedChatRoomId("");
    });

    public override void OnEscape()
    {
        if (!rooms.TryCloseContextMenu()) Leave();
    }

    protected override void OnCreated() => ForgetEntries();

    protected override void OnEnabled()
    {
        Listen<ChatMessageReceivedEvent>(OnMessage);
        Listen<ChatRoomsInitializedEvent>(_ =>
        {
            ForgetEntries();
            ShowRoomSelectionOrLastSelectedRoom();
        });
        Listen<ChatRoomAddedOrRemovedEvent>(_ => Refresh());
        Listen<UiStackCategoryIsUseEvent>(layer =>
        {
            if (layer.Category == UiStackingCategory.Dialog) CloseChatPanel();
        });
        Listen<TidewoodFlagsChangedEvent>(changed =>
        {
            if (changed.NewFlags.IsAnySet(CloseChatWhenAnyFlagIsSet)
                || Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog)) CloseChatPanel();
        });
        ShowRoomSelectionOrLastSelectedRoom();
    }

    protected override Task ShowAsync()
    {
        plate.Position = new(-Breadth, 0, 0);
        return Tween.Move(plate, Vector3.Zero, SlideSeconds, Ease.OutCubic).Ended;
    }

    protected override Task HideAsync()
    {
        MarkSelectedRoomAsRead();
        return Tween.Move(plate, new(-Breadth - 60, 0, 0), SlideSeconds, Ease.InCubic).Ended;
    }

    void ForgetEntries() =>
        holder = new(Chat, new(Get<IPlayerService>().PlayerId.Current, Get<ITimeService>()));

    void BackToRooms()
    {
        MarkSelectedRoomAsRead();
        Chat.SetSelectedChatRoomId("");
        Show("");
    }

    void ShowRoomSelectionOrLastSelectedRoom() =>
        Show(Chat.TryGetSelectedChatRoomId(out var selected) && Chat.TryGetChatRoom(selected, out _) ? selected : "");

    void Show(string roomId)
    {
        var isRoom = roomId != "";
        if (!isRoom) selectionEnd = 0;
        if (roomId != shownRoom && Shown.IsCompleted) Tween.Fade(isRoom ? roomPage : rooms, 1, FadeSeconds, from: 0);
        shownRoom = roomId;
        (rooms.Active, roomPage.Active, back.Active) = (!isRoom, isRoom, isRoom);
        otherRooms.ChangeCountMethod(isRoom ? CountMethod.Rooms : CountMethod.Hide, roomId);
        header.UpdateCurrentRoomDisplay(roomId);
        input.UpdateSelectedRoom(roomId);
        if (!isRoom) return;
        entries.SetData(holder.GetChatEntriesForRoom(roomId));
        hasMoreBelow = false;
    }

    /// <summary>The room's record may be a new one, or gone. Whoever reads stays where they are.</summary>
    void Refresh()
    {
        Chat.TryGetSelectedChatRoomId(out var selected);
        if (!Chat.TryGetChatRoom(selected, out _)) Show("");
        else if (selected != shownRoom) Show(selected);
        else
        {
            header.UpdateCurrentRoomDisplay(selected);
            entries.ReloadData(holder.GetChatEntriesForRoom(selected));
        }
    }

    void OnMessage(ChatMessageReceivedEvent received)
    {
        holder.UpdateRoomWithNewMessage(received.RoomId, received.NewMessage);
        if (received.RoomId != shownRoom) return;
        var isOwn = received.NewMessage.IsFrom(Get<IPlayerService>().PlayerId.Current);
        hasMoreBelow = !isOwn && !entries.ShowsEnd;
        if (!hasMoreBelow)
        {
            holder.RemoveUnreadMarkerFromRoom(shownRoom);
            MarkSelectedRoomAsRead();
        }
        entries.ReloadData(holder.GetChatEntriesForRoom(shownRoom), mustShowEnd: isOwn);
    }

    /// <summary>In the background: a slow server holds nobody in a room.</summary>
    void MarkSelectedRoomAsRead()
    {
        if (shownRoom == "" || hasMoreBelow) return;
        var (chat, room) = (Chat, shownRoom);
        Guard.InBackground(async () =>
        {
            try
            {
                await chat.MarkChatRoomAsReadAsync(room);
            }
            catch (Exception trouble) when (trouble.IsRequestFailure())
            {
                Log.Warning<ChatPanel>(trouble.Message);
                return;
            }
            holder.RemoveUnreadMarkerFromRoom(room);
            if (IsEnabled && room == shownRoom) entries.ReloadData(holder.GetChatEntriesForRoom(room));
        });
    }
}
