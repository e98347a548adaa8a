namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>The parts of a frame, in order.</summary>
public enum SystemGroup
{
    /// <summary>
    /// Clock, modes, camera and input are written to the entities. Then <see cref="World.BeginSimulation"/>.
    /// </summary>
    Input,

    /// <summary>World positions: from places on the grid, and from one entity to those that follow it.</summary>
    Sync,

    /// <summary>Decisions: steering, camera, features.</summary>
    Simulation,

    /// <summary>Their effects: velocities, sizes, timers. Then <see cref="World.EndSimulation"/>.</summary>
    Movement,

    /// <summary>Reactions to this frame's changes: selection, choice of signs.</summary>
    Reaction,

    /// <summary>Views are spawned, released, hidden and placed; then their content is updated.</summary>
    Views,

    /// <summary>Events are sent to listeners outside the world. Then <see cref="World.BeginPresentation"/>.</summary>
    Events,
}
