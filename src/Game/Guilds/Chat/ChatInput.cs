using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

/// <summary>Where the player types. A message that fails comes back into the field.</summary>
sealed class ChatInput : Row
{
    readonly TextField field;
    readonly Button send;
    string roomId = "";

    public ChatInput()
    {
        Spacing = 15;
        field = new()
        {
            Grow = 1, Limit = ChatRules.MaxMessageLength, Hint = new Localizer("chat.hint"),
            Tools = [new InputFieldCharacterLimitDisplay { VisibleFrom = .8f }],
            FocusChanged = BlockCamera,
            Changed = text =>
            {
                Drafts[roomId] = text;
                UpdateButton();
            },
            SubmittedAsync = _ =>
            {
                Submit();
                return Task.CompletedTask;
            },
        };
        send = new()
        {
            Label = new Localizer("chat.send"), Colors = Palette.Orange, Sound = "", Action = Submit,
            Refused = field.ActivateInputField,
        };
        Children = [field, send];
    }

    ChatDrafts Drafts => Get<ChatDrafts>();

    public void UpdateSelectedRoom(string id)
    {
        if (id == roomId) return;
        roomId = id;
        ShowDraft(id);
        if (id != "") field.ActivateInputField();
    }

    protected override void OnEnabled()
    {
        Drafts.Restored += ShowDraft;
        ShowDraft(roomId);
    }

    protected override void OnDisabled()
    {
        Drafts.Restored -= ShowDraft;
        field.DeactivateInputField();
        BlockCamera(false);
    }

    void ShowDraft(string id)
    {
        if (id != roomId) return;
        field.SetTextWithoutNotify(Drafts[id]);
        UpdateButton();
    }

    void UpdateButton() => send.IsAvailable = field.Text.Trim() != "";

    void BlockCamera(bool isTyping)
    {
        if (isTyping) Get<IInputService>().BlockAction(IslandInput.MoveCamera, typeof(ChatInput));
        else Get<IInputService>().UnblockAction(IslandInput.MoveCamera, typeof(ChatInput));
    }

    /// <summary>The next message can be typed and sent while this one is on its way.</summary>
    void Submit()
    {
        var text = field.Text.Trim();
        if (text == "") return;
        if (!Get<IChatService>().TryGetChatRoom(roomId, out var room))
        {
            Log.Error<ChatInput>("Tried to send chat message without selecting a room first");
            return;
        }
        field.Text = "";
        field.ActivateInputField();
        Guard.InBackground(() => SendAsync(room, text));
    }

    async Task SendAsync(ChatRoomParam room, string text)
    {
        var sent = Get<IChatService>().SendChatMessageAsync(room.RoomType, text, room.PartnerId);
        if (await Get<IPlayerRequests>().TryAsync(sent, field.WindowBounds.Center)) Get<IAudioService>().Play("send");
        else Drafts.Restore(room.ChatRoomId, text);
    }
}
