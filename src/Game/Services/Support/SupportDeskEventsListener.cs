/*
 * Turns the desk's named events into two callbacks, one with the number of unread messages and one
 * that says a conversation has changed. Events without data or with other names are ignored, and a
 * refused login is only logged.
 */
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.Support;

/// <summary>Picks the two things that matter to the game out of the desk's events.</summary>
sealed class SupportDeskEventsListener(Action<int> unreadMessageCountReceived, Action supportDeskUpdateReceived)
{
    public void ListenTo(ISupportDesk desk)
    {
        desk.EventOccurred += Handle;
        desk.AuthenticationFailed += reason =>
            Log.Error<SupportDeskEventsListener>($"The support desk didn't accept the player: {reason}");
    }

    void Handle(string name, IReadOnlyDictionary<string, object>? data)
    {
        if (data is null) return;
        switch (name)
        {
            // The pattern doesn't convert: a count that arrives as a long or a string matches no
            // case and is dropped.
            case "receivedUnreadMessageCount" when data.GetValueOrDefault("count") is int count:
                unreadMessageCountReceived(count);
                break;
            case "agentMessageReceived" or "conversationEnd" or "conversationReopened" or "conversationResolved"
                or "conversationRejected":
                supportDeskUpdateReceived();
                break;
        }
    }
}
