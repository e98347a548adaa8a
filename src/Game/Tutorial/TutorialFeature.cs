using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>Shows a newcomer around.</summary>
sealed class TutorialFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new NoTutorial());
}
