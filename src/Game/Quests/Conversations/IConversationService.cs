using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests.Conversations;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>
/// Plays conversations. Each task ends when the dialog has closed, and tells whether the conversation was shown: to its
/// end, or until the player skipped it. One that was closed by force doesn't count.
/// </summary>
public interface IConversationService
{
    /// <summary>Shows nothing for none, and for the one that is playing already.</summary>
    /// <param name="onConversationLoaded">Called once the conversation has been on the screen for a moment.</param>
    Task<bool> ShowConversationAsync(Id<ConversationType>? conversation, Action? onConversationLoaded = null);

    /// <summary>The same by its name; empty for none.</summary>
    Task<bool> ShowConversationAsync(string name, Action? onConversationLoaded = null);

    Task<bool> ShowConversationAsync(ConversationGraph conversation, Action? onConversationLoaded = null);
}
