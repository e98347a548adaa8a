namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>The parts of a frame, in order.</summary>
public enum SystemGroup
{
    /// <summary>
    /// Clock, modes, camera and input tell the entities what is new. Then <see cref="World.BeginSimulation"/>.
    /// </summary>
    Input,

    /// <summary>World positions: from places on the grid, and from one entity to those that follow it.</summary>
    Sync,

    /// <summary>What everybody wants: steering, camera, features.</summary>
    Simulation,

    /// <summary>What comes of it: velocities, sizes, timers. Then <see cref="World.EndSimulation"/>.</summary>
    Movement,

    /// <summary>Answers to what has happened: selection, choice of signs.</summary>
    Reaction,

    /// <summary>Views come, go, hide and are placed; then whatever else they show.</summary>
    Views,

    /// <summary>Listeners outside hear of it. Then <see cref="World.BeginPresentation"/>.</summary>
    Events,
}
