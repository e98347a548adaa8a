using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Scene;

/// <summary>What everything in one running game can reach: its services, its events, its time, and the root of its scene.</summary>
public sealed class Stage
{
    public Stage(GameLoop loop, Toolbox? tools = null)
    {
        Loop = loop;
        Tools = tools ?? new();
        Root = new() { Name = "root" };
        Root.Join(this);
        Root.EnableTree();
    }

    public GameLoop Loop { get; }

    public Toolbox Tools { get; }

    public IEventsDispatcher Events { get; } = new EventsDispatcher();

    public SceneObject Root { get; }

    internal Frames Frames { get; } = new();

    internal Tweens Tweens { get; } = new();

    public void Update(float delta)
    {
        Frames.Update(delta);
        Tweens.Advance(delta);
    }
}
