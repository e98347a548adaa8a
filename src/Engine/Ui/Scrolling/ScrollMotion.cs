using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>
/// A scroll position and its motion: inertia after a drag, movement to a target, and springing back from beyond the
/// ends. In layout units and seconds.
/// </summary>
sealed class ScrollMotion
{
    /// <summary>Shares of speed or distance that are lost each second; the higher, the sooner it rests.</summary>
    const float Friction = 3.2f, Pull = 14, Resistance = 22;

    const float SlowestGlide = 15, Near = .3f;

    float? goal;
    Jump? jump;

    sealed record Jump(float From, float To, float Seconds, Ease Ease)
    {
        public TaskCompletionSource<bool> Arrival { get; } = new();

        public float Time { get; set; }
    }

    public float Position { get; private set; }

    /// <summary>How far it can scroll.</summary>
    public float Range { get; private set; }

    public float Velocity { get; set; }

    /// <summary>The player is dragging it.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>By a drag, the wheel or keys, also while it glides on.</summary>
    public bool IsMovedByHand => IsHeld || goal is not null || Velocity != 0;

    /// <summary>Maps a position to where it may rest; null to rest anywhere.</summary>
    public Func<float, float>? Snap { get; set; }

    public bool IsMoving =>
        jump is not null || goal is not null || Velocity != 0 || !IsHeld && Position != Inside(Position);

    public void SetRange(float range)
    {
        var wasBeyond = Position != Inside(Position);
        Range = range;
        if (!IsHeld && !wasBeyond) Position = Inside(Position);
    }

    /// <summary>Stops any running movement.</summary>
    public void Stop()
    {
        goal = null;
        Velocity = 0;
        var ended = jump;
        jump = null;
        ended?.Arrival.TrySetResult(false);
    }

    public void PutAt(float position)
    {
        Stop();
        Position = Inside(position);
    }

    /// <summary>Beyond the ends it follows the drag at half speed.</summary>
    public void Drag(float by, float delta)
    {
        IsHeld = true;
        Position += Position != Inside(Position) ? by / 2 : by;
        Velocity += (by / delta - Velocity) * .35f;
    }

    public void LetGo()
    {
        IsHeld = false;
        if (Snap is not null) goal = Inside(Snap(Position + Velocity / Friction));
    }

    /// <summary>
    /// Adds to the current target, if there is one. It snaps after it has arrived, so that the small notches of a
    /// touchpad add up.
    /// </summary>
    public void Push(float by)
    {
        var target = (goal ?? Position) + by;
        Stop();
        goal = Inside(target);
    }

    /// <summary>Whether it arrived; false if another movement replaced it or it was stopped.</summary>
    public Task<bool> JumpAsync(float to, float seconds, Ease ease)
    {
        Stop();
        if (seconds <= 0)
        {
            Position = Inside(to);
            return Task.FromResult(true);
        }
        return (jump = new(Position, to, seconds, ease)).Arrival.Task;
    }

    public void Advance(float delta)
    {
        if (IsHeld) return;
        if (jump is not null) Advance(jump, delta);
        else if (goal is { } target)
        {
            Position = Approach(Position, target, Pull, delta);
            if (MathF.Abs(Position - target) < Near)
            {
                Position = target;
                goal = null;
                Velocity = 0;
            }
        }
        else Glide(delta);
    }

    void Advance(Jump running, float delta)
    {
        running.Time += delta;
        var share = running.Ease.Evaluate(MathF.Min(running.Time, running.Seconds), running.Seconds);
        Position = Inside(running.From + (running.To - running.From) * share);
        if (running.Time < running.Seconds) return;
        jump = null;
        running.Arrival.TrySetResult(true);
    }

    void Glide(float delta)
    {
        Position += Velocity * delta;
        var end = Inside(Position);
        Velocity = Approach(Velocity, 0, end == Position ? Friction : Resistance, delta);
        if (MathF.Abs(Velocity) < SlowestGlide) Velocity = 0;
        if (end != Position)
        {
            Position = Approach(Position, end, Pull, delta);
            if (MathF.Abs(Position - end) < Near && Velocity == 0) Position = end;
        }
        else if (Velocity == 0 && Snap is not null)
        {
            var rest = Inside(Snap(Position));
            if (rest != Position) goal = rest;
        }
    }

    float Inside(float position) => Math.Clamp(position, 0, Range);

    static float Approach(float from, float to, float rate, float delta) => to + (from - to) * MathF.Exp(-rate * delta);
}
