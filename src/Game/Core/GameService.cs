using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>
/// Holds what a feature knows and does. Others find it by its interface; all services exist before the first one is
/// initialised, so they may know each other in circles.
/// </summary>
public abstract class GameService
{
    Stage? stage;

    protected Stage Stage => stage
        ?? throw new InvalidOperationException($"Register {GetType().Name} with GameSetup.Service before using it.");

    protected GameLoop Loop => Stage.Loop;

    protected IEventsDispatcher Events => Stage.Events;

    /// <summary>The design data as this player plays it.</summary>
    protected DesignData Design => Get<IBalancingDataService>().Current;

    protected T Get<T>() where T : class => Stage.Tools.Get<T>();

    /// <summary>
    /// Once, at start-up, in the order of the features. For subscriptions and first values; it must not wait.
    /// </summary>
    protected virtual void Initialize() { }

    internal void Initialize(Stage newStage)
    {
        stage = newStage;
        Initialize();
    }

    internal void Join(Stage newStage) => stage = newStage;
}
