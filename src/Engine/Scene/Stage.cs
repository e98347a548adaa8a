using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Scene;

public sealed record ActiveSceneChangedEvent(string Previous, string Next) : IGameEvent;

/// <summary>What everything in one running game can reach: its services, events and time, and its scene.</summary>
public sealed class Stage
{
    readonly Value<string> activeScene = new("Startup");

    public Stage(GameLoop loop, Toolbox? tools = null)
    {
        Loop = loop;
        Tools = tools ?? new();
        Root = new() { Name = "root" };
        Root.Join(this);
        Root.EnableTree();
    }

    public GameLoop Loop { get; private set; }

    public Toolbox Tools { get; }

    public IEventsDispatcher Events { get; } = new EventsDispatcher();

    public SceneObject Root { get; }

    /// <summary>The name of what the stage shows as a whole, such as the start-up or the game itself.</summary>
    public string ActiveScene
    {
        get => activeScene.Current;
        set
        {
            if (activeScene.Current == value) return;
            var previous = activeScene.Current;
            activeScene.Current = value;
            Events.SendEvent(new ActiveSceneChangedEvent(previous, value));
        }
    }

    internal Frames Frames { get; } = new();

    internal Tweens Tweens { get; } = new();

    /// <summary>The same stage, but with a time that can stand still while the rest goes on.</summary>
    internal Stage WithOwnTime()
    {
        var part = (Stage)MemberwiseClone();
        part.Loop = Loop.CreatePart();
        return part;
    }

    public void Update(float delta)
    {
        Frames.Update(delta);
        Tweens.Advance(delta);
    }
}
