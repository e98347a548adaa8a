using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.Support;

public sealed record SupportDeskUnreadSupportMessagesUpdated(bool HasUnreadSupportMessages) : IGameEvent;

public interface ISupportDeskService
{
    /// <summary>Opens the support desk; where there is none, the help page in the browser.</summary>
    void ShowSupportPage();

    /// <summary>Whether support has written something that the player hasn't read.</summary>
    Task<bool> CheckForUnreadSupportMessagesAsync();
}
