using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>All systems of a world. They run group by group; inside a group in order of registration, unless they say otherwise.</summary>
public sealed class GameSystems(World world, Toolbox tools)
{
    readonly Schedule[] groups = [.. Enum.GetValues<SystemGroup>().Select(_ => new Schedule())];
    readonly List<GameSystem> all = [];

    public T Add<T>(T system) where T : GameSystem
    {
        all.Add(system);
        system.Create(world, tools);
        groups[(int)system.Group].Add(system);
        return system;
    }

    public T Add<T>() where T : GameSystem, new() => Add(new T());

    public T? Find<T>() where T : class => all.OfType<T>().FirstOrDefault();

    public void Remove(GameSystem system)
    {
        if (!all.Remove(system)) return;
        groups[(int)system.Group].Remove(system);
        system.Destroy();
    }

    /// <summary>One frame of the world.</summary>
    public void Update(float delta)
    {
        for (var group = SystemGroup.Input; group <= SystemGroup.Events; group++) Update(group, delta);
    }

    /// <summary>One group alone, out of turn: with no time passed, <see cref="SystemGroup.Views"/> shows at once what has changed.</summary>
    public void Update(SystemGroup group, float delta)
    {
        groups[(int)group].Run(delta);
        RecordedAfter(group)?.Play();
    }

    public void Destroy()
    {
        foreach (var system in Enumerable.Reverse(all).ToArray()) Remove(system);
    }

    RecordedChanges? RecordedAfter(SystemGroup group) => group switch
    {
        SystemGroup.Input => world.BeginSimulation,
        SystemGroup.Movement => world.EndSimulation,
        SystemGroup.Events => world.BeginPresentation,
        _ => null,
    };
}
