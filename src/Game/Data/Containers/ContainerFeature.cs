using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Levels;

namespace Kestrel.Tidewood.Game.Data.Containers;

/// <summary>Chests with surprises in them.</summary>
sealed class ContainerFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var containers = game.Service(new RandomResourceContainerService());
        game.GameState(GameStateStep.Begin, _ => SetPaused(true));
        game.GameState(GameStateStep.End, _ => SetPaused(false));
        game.Listen<PlayerLevelUpProcessStatusChangedEvent>(status => SetPaused(status.IsLevelUpInProgress));
        game.Scene("chest/open", () => new RandomResourceContainerInfoDialog(
            game.Options.Design.RandomResourceContainers[0].Id) { CanBeOpened = true });
        foreach (var container in game.Options.Design.RandomResourceContainers)
            game.Scene($"chest/{container.Name}", () => new RandomResourceContainerInfoDialog(container.Id));

        void SetPaused(bool isPaused)
        {
            if (isPaused) containers.Pause();
            else Guard.InBackground(containers.ResumeAsync);
        }
    }
}
