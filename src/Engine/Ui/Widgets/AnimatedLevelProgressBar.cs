using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Behaviours;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A change on a track with levels. The percentages are shares of the bar, from 0 to 1.</summary>
public readonly record struct LevelProgressData(
    int PreviousLevel, int CurrentLevel, double PreviousPercentage, double CurrentPercentage);

/// <summary>A bar that runs to its end and starts over for each level that a change passes.</summary>
public sealed class AnimatedLevelProgressBar : ProgressBar
{
    readonly FlashTrigger flash;

    public AnimatedLevelProgressBar()
    {
        Seconds = .5f;
        Ease = Ease.Linear;

        // It is long: the usual swelling would push its ends far out of its frame.
        flash = Add(new FlashTrigger { ScaleCurve = remaining => 1 + .03f * MathF.Sqrt(remaining) });
    }

    /// <summary>Raised with each level that is reached.</summary>
    public event Action<int>? ProgressLevelChangedEvent;

    public bool FlashOnLevelChange { get; init; }

    /// <summary>Cancelled if another change takes over, or the bar is switched off.</summary>
    public async Task AnimateProgressAsync(LevelProgressData data)
    {
        var step = Math.Sign(data.CurrentLevel - data.PreviousLevel);
        if (step == 0 && IsAbout(ShownShare, data.CurrentPercentage)) return;
        SetValueWithoutAnimation((float)data.PreviousPercentage);
        for (var level = data.PreviousLevel; level != data.CurrentLevel; level += step)
        {
            await FillAsync(step > 0 ? 1 : 0);
            SetValueWithoutAnimation(step > 0 ? 0 : 1);
            if (FlashOnLevelChange) flash.StartFlashAnimation();
            ProgressLevelChangedEvent?.Invoke(level + step);
        }
        await FillAsync((float)data.CurrentPercentage);
    }

    static bool IsAbout(double a, double b) =>
        Math.Abs(a - b) <= Math.Max(1e-6 * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);
}

/// <summary>A component of an <see cref="AnimatedLevelProgressBar"/> that plays changes one after another.</summary>
public sealed class AnimatedLevelProgressBarHandler : Component
{
    readonly Queue<LevelProgressData> queue = [];
    bool isAnimating;

    /// <summary>The bar's event, passed on while this is enabled.</summary>
    public event Action<int>? ProgressLevelChangedEvent;

    AnimatedLevelProgressBar Bar => (AnimatedLevelProgressBar)Object;

    public void AppendAnimation(LevelProgressData data)
    {
        queue.Enqueue(data);
        if (!isAnimating) InBackground(ProcessQueueAsync);
    }

    public void SetValueWithoutAnimation(float share) => Bar.SetValueWithoutAnimation(share);

    protected override void OnEnabled() => Bar.ProgressLevelChangedEvent += Forward;

    protected override void OnDisabled() => Bar.ProgressLevelChangedEvent -= Forward;

    void Forward(int level) => ProgressLevelChangedEvent?.Invoke(level);

    /// <summary>A change that fails or is cut short doesn't hold up those behind it.</summary>
    async Task ProcessQueueAsync()
    {
        isAnimating = true;
        while (!IsDestroyed && queue.TryDequeue(out var data))
        {
            try
            {
                await Bar.AnimateProgressAsync(data);
            }
            catch (Exception exception)
            {
                if (exception is not OperationCanceledException) Log.Exception(GetType(), exception);
                Bar.SetValueWithoutAnimation((float)data.CurrentPercentage);
            }
        }
        isAnimating = false;
    }
}
