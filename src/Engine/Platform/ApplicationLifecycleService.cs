using System.Numerics;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>The window lost the focus or was minimised, or the game is quitting.</summary>
public readonly record struct ApplicationDidExitForegroundEvent : IGameEvent;

public readonly record struct ApplicationDidEnterForegroundEvent : IGameEvent;

/// <summary>The window has another size. Also sent in the first frame.</summary>
public readonly record struct ApplicationResolutionChangedEvent : IGameEvent;

/// <summary>Turns the state of the window into events, one for each transition.</summary>
public sealed class ApplicationLifecycleService
{
    readonly GameLoop loop;
    readonly IEventsDispatcher events;
    Vector2 lastSize;

    public ApplicationLifecycleService(GameLoop loop, IEventsDispatcher events)
    {
        this.loop = loop;
        this.events = events;
        loop.Quitting.Register(() => SetInBackground(true));
    }

    public bool IsInBackground { get; private set; }

    public void Update(bool hasFocus, bool isMinimised, Vector2 size)
    {
        SetInBackground(!hasFocus || isMinimised || loop.IsQuitting);
        if (size == lastSize) return;
        lastSize = size;
        events.SendEvent(new ApplicationResolutionChangedEvent());
    }

    void SetInBackground(bool isInBackground)
    {
        if (IsInBackground == isInBackground) return;
        IsInBackground = isInBackground;
        if (isInBackground) events.SendEvent(new ApplicationDidExitForegroundEvent());
        else events.SendEvent(new ApplicationDidEnterForegroundEvent());
    }
}
