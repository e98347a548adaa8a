using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Scene;

public sealed record ActiveSceneChangedEvent(string Previous, string Next) : IGameEvent;

/// <summary>What everything in one running game can reach: its services, events and time, and its scene.</summary>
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

    /// <summary>The name of what the stage shows as a whole, such as the start-up or the game itself.</summary>
    public string ActiveScene
    {
        get;
        set
        {
            if (field == value) return;
            var previous = field;
            field = value;
            Events.SendEvent(new ActiveSceneChangedEvent(previous, value));
        }
    } = "Startup";

    internal Frames Frames { get; } = new();

    internal Tweens Tweens { get; } = new();

    public void Update(float delta)
    {
        Frames.Update(delta);
        Tweens.Advance(delta);
    }
}
