using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>Letters, and the rewards that come with them.</summary>
sealed class InboxFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new EmptyInbox());
}
