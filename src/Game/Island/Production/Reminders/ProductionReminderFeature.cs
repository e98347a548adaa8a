using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Production.Reminders;

/// <summary>The bell on a running production, and the toast when that has finished.</summary>
sealed class ProductionReminderFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var reminders = game.Service(new ProductionReminderService(game.Options.Settings));
        game.GameState(GameStateStep.End, _ => reminders.OnBuildingsCreated());
        game.System<ShowProductionFinishedReminderSystem>();
    }
}
