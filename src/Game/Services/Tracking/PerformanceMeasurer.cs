/*
 * MeasureAsync registers for frame updates and waits while OnUpdate fills two lists of samples.
 * Once the time is up, OnUpdate unregisters and completes the task, and MeasureAsync sums up the
 * lists. They are never cleared and the task completes once, hence one measurement per object.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Services.Tracking.Records;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Samples single frames for a while. One measurer makes one measurement.</summary>
sealed class PerformanceMeasurer(ITimeService time, IUpdateService updates) : IUpdateCallback
{
    const float BytesToMegabytes = 1f / (1 << 20);

    readonly TaskCompletionSource done = new();
    readonly List<float> fps = [], memory = [];
    double endTimeInMs;
    float minWaitTimeInMs, msUntilNextSample;
    bool isWarmUp = true;

    /// <summary>With the share of samples below the critical frame rate. Null if no frame was sampled.</summary>
    public async Task<(WexoPerformanceMeasureData Data, string CriticalFrameTimeRatio)?> MeasureAsync(
        float durationInMs, float minWaitInMs, float criticalFpsThreshold)
    {
        // Added as double, because a float can't hold every whole millisecond beyond 16,777,216,
        // under five hours.
        endTimeInMs = (double)time.ClientSessionLengthInMs + durationInMs;
        minWaitTimeInMs = minWaitInMs;
        updates.AddUpdateCallback(this, UpdateType.EveryFrame);
        await done.Task;
        if (fps.Count == 0) return null;

        // With 3 of 12 samples below the threshold this gives 0.250, with a point in every
        // culture.
        var ratio = (float)fps.Count(sample => sample < criticalFpsThreshold) / fps.Count;
        return (GetPerformanceData(), ratio.ToString("F3", CultureInfo.InvariantCulture));
    }

    public void OnUpdate(float deltaTime)
    {
        // The first frame's delta may reach back before the measurement, so it isn't sampled.
        if (isWarmUp)
        {
            isWarmUp = false;
        }
        else if (endTimeInMs < time.ClientSessionLengthInMs)
        {
            // Unregister first: completing the task may run the rest of MeasureAsync at once.
            updates.RemoveUpdateCall(this);
            done.TrySetResult();
        }
        else if (msUntilNextSample > 0)
        {
            // After a sample with a wait of 100 ms, frames of 40 ms leave 60, 20 and -20, so the
            // fourth is sampled.
            msUntilNextSample -= deltaTime * 1000;
        }
        else
        {
            Sample(deltaTime * 1000);
            msUntilNextSample = minWaitTimeInMs;
        }
    }

    void Sample(float frameInMs)
    {
        // A frame without length would give an infinite rate.
        if (frameInMs <= 0) return;
        fps.Add(1000 / frameInMs);
        memory.Add(GC.GetTotalMemory(forceFullCollection: false) * BytesToMegabytes);
    }

    WexoPerformanceMeasureData GetPerformanceData() => new(
        Round(fps.Min()), Round(fps.Max()), Round(fps.Average()), Round(fps.Average()),
        Round(memory.Min()), Round(memory.Max()), Round(memory.Average()), Round(memory[^1]));

    static int Round(float value) => (int)MathF.Round(value, MidpointRounding.ToEven);
}
