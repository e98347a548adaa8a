using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>What goes on for a while.</summary>
sealed class EventFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new EmptyCalendar());
        game.Service(new NoMysteryIslands());
    }
}
