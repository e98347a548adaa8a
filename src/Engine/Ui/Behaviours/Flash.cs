using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Behaviours;

/// <summary>While it is on, its object and all that is in it are drawn brighter.</summary>
public sealed class Flash : Component
{
    /// <summary>0 as painted, 1 white.</summary>
    public float Amount
    {
        get;
        set
        {
            field = value;
            if (IsEnabled) Node.FlashAmount = value;
        }
    }

    UiNode Node => (UiNode)Object;

    protected override void OnEnabled() => Node.FlashAmount = Amount;

    protected override void OnDisabled() => Node.FlashAmount = 0;
}

/// <summary>Lets its object flash and swell for a moment. Triggers in quick succession add up.</summary>
public sealed class FlashTrigger : Component, IUpdated
{
    readonly Flash flash = new();

    /// <summary>What each trigger adds to <see cref="Remaining"/>.</summary>
    public float FlashToAdd { get; init; } = .3f;

    /// <summary>Seconds that a full flash takes to run down.</summary>
    public float FlashMaxDuration { get; init; } = 1;

    /// <summary>The brightness by what remains.</summary>
    public Func<float, float> FlashCurve { get; init; } = remaining => .7f * MathF.Sqrt(remaining);

    /// <summary>The size by what remains.</summary>
    public Func<float, float> ScaleCurve { get; init; } = remaining => 1 + .16f * MathF.Sqrt(remaining);

    /// <summary>What swells; by default the object that flashes.</summary>
    public SceneObject? ScaleTarget { get; init; }

    /// <summary>From 1 down to 0. It stands still while the object is switched off.</summary>
    public float Remaining { get; private set; }

    public void StartFlashAnimation() => Remaining = MathF.Min(Remaining + FlashToAdd, 1);

    public void Update(float delta)
    {
        if (Remaining == 0) return;
        Remaining = MathF.Max(0, Remaining - delta / FlashMaxDuration);
        flash.Amount = FlashCurve(Remaining);
        flash.IsOn = Remaining > 0;
        (ScaleTarget ?? Object).Scale = new(Remaining > 0 ? ScaleCurve(Remaining) : 1);
    }

    protected override void OnCreated() => Object.Add(flash, isOn: false);
}
