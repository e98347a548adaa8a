using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Island.Taps;

/// <summary>
/// On what the player taps, for one frame. Features ask for theirs:
/// <c>foreach (var board in World.With&lt;InteractableInput&gt;().With&lt;OrderBoard&gt;()) Open(board);</c>
/// Setting it fakes a tap.
/// </summary>
/// <param name="Point">Of the window, where the tapped ground is now.</param>
public readonly record struct InteractableInput(Vector2 Point);

/// <summary>On the one entity that is tapped when nothing else is.</summary>
public readonly record struct OpenGround;

/// <summary>A tap has hit something of the world.</summary>
public sealed record InteractedWithObjectEvent(Entity Entity) : IGameEvent;

[RunsIn(SystemGroup.Input, Place.First)]
sealed class InputInteractableSystem : GameSystem
{
    Entity ground, lastTapped;
    Vector2? tap;

    protected override void OnCreated()
    {
        ground = World.Create().Set<OpenGround>();
        Get<IInputService>().InputPerformed.Add(IslandInput.SelectGridObject, input => tap = input.Value);
    }

    protected override void Update(float delta)
    {
        foreach (var last in World.With<InteractableInput>()) last.Remove<InteractableInput>();
        if (tap is not { } point) return;
        tap = null;
        var tapped = Get<IslandPicker>().PressedAt(point) ?? ground;
        // What the first click has taken away leaves something else there.
        if (Get<IInputService>().IsDoubleClick && tapped != lastTapped) return;
        lastTapped = tapped;
        tapped.Set(new InteractableInput(Get<UiPointer>().SeenWorld.Follow(point, Get<WorldCamera>())));
        if (tapped != ground) Announce(new InteractedWithObjectEvent(tapped));
    }
}
