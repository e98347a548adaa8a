/*
 * Calls registered callbacks every frame or about once a second, driven by Update. Adding and
 * removing only queue a change, which the next Update applies before it calls anyone, so callbacks
 * may add or remove others while the lists are being walked. An exception from one callback is
 * logged and the rest still run.
 */
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Time;

public enum UpdateType { EveryFrame, EverySecond }

public interface IUpdateCallback
{
    void OnUpdate(float deltaTime);
}

/// <summary>
/// Calls services that have no place in the scene. Changes count from the next frame on; adding twice counts once.
/// </summary>
public interface IUpdateService
{
    void AddUpdateCallback(IUpdateCallback callback, UpdateType type);

    void RemoveUpdateCall(IUpdateCallback callback);
}

public sealed class UpdateService : IUpdateService
{
    readonly List<IUpdateCallback> everyFrame = [], everySecond = [];
    readonly List<(IUpdateCallback Callback, UpdateType? Type)> changes = [];
    float untilNextSecond;

    public void AddUpdateCallback(IUpdateCallback callback, UpdateType type) => changes.Add((callback, type));

    public void RemoveUpdateCall(IUpdateCallback callback) => changes.Add((callback, null));

    public void Update(float delta)
    {
        ApplyChanges();
        Call(everyFrame, delta);
        untilNextSecond -= delta;
        if (untilNextSecond > 0) return;
        // The overshoot is passed on: with .01 left and a delta of .03, callbacks get 1.02.
        Call(everySecond, 1 - untilNextSecond);
        untilNextSecond = 1;
    }

    void ApplyChanges()
    {
        foreach (var (callback, type) in changes)
        {
            // Leaving both lists first keeps a callback from being listed twice; adding it with
            // another type moves it, and a null type leaves it out.
            everyFrame.Remove(callback);
            everySecond.Remove(callback);
            if (type is not null) (type == UpdateType.EveryFrame ? everyFrame : everySecond).Add(callback);
        }
        changes.Clear();
    }

    static void Call(List<IUpdateCallback> callbacks, float delta)
    {
        foreach (var callback in callbacks)
        {
            try
            {
                callback.OnUpdate(delta);
            }
            catch (Exception exception)
            {
                Log.Exception(callback.GetType(), exception);
            }
        }
    }
}
