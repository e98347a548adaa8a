using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

sealed class ConversationService : GameService, IConversationService
{
    readonly HashSet<Id<ConversationType>> playing = [];

    public async Task<bool> ShowConversationAsync(string name, Action? onConversationLoaded = null) =>
        await ShowConversationAsync(name == "" ? null : Design.Conversations[name].Id, onConversationLoaded);

    public async Task<bool> ShowConversationAsync(
        Id<ConversationType>? conversation, Action? onConversationLoaded = null)
    {
        if (conversation is not { } id || !playing.Add(id)) return false;
        try
        {
            return await ShowConversationAsync(new ConversationGraph(Design.Conversations[id]), onConversationLoaded);
        }
        finally
        {
            playing.Remove(id);
        }
    }

    public async Task<bool> ShowConversationAsync(ConversationGraph conversation, Action? onConversationLoaded = null)
    {
        await using var dialog = Get<IUiStackingService>().Open(new ConversationDialog(conversation));
        if (onConversationLoaded is not null) Guard.InBackground(() => NotifyAsync(onConversationLoaded));
        return await dialog.Instance.Result;
    }

    async Task NotifyAsync(Action onConversationLoaded)
    {
        await Loop.Delay(ConversationDialog.GeneralConversationSkipDelay);
        onConversationLoaded();
    }
}
