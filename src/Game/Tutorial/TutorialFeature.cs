using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>Shows a newcomer around.</summary>
sealed class TutorialFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new NoTutorial());
        game.Service(new GuidanceService());
    }
}
