using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Remembers whether something has happened since the guidance began to listen.</summary>
public sealed class HeardCondition
{
    public bool IsTrue { get; set; }
}

public static class WaitingSteps
{
    extension(GuidanceController guidance)
    {
        /// <summary>Waits for as long as the guidance runs.</summary>
        public Task UntilAsync(Func<bool> isTrue) => guidance.Stage.Loop.Until(isTrue, guidance.Stopped);

        public Task UntilAsync(HeardCondition condition) => guidance.UntilAsync(() => condition.IsTrue);

        public Task WaitOneFrameAction() => guidance.Stage.Loop.NextFrame(guidance.Stopped);

        public Task DelayAsync(double seconds) => guidance.Stage.Loop.Delay(seconds, guidance.Stopped);

        /// <summary>Waits for what a service does. If that fails, so does the step.</summary>
        internal async Task<T> AttemptAsync<T>(Task<T> work, [CallerMemberName] string step = "")
        {
            try
            {
                return await work.WaitAsync(guidance.Stopped);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Log.Exception(step, failure);
                throw guidance.Failure(step: step);
            }
        }

        /// <summary>
        /// Listens to an event until the guidance ends. Ask for it before what shall cause the event.
        /// </summary>
        /// <param name="update">Sets the condition's answer; by default the first event makes it true for good.</param>
        public HeardCondition Hear<TEvent>(Action<HeardCondition, TEvent>? update = null) where TEvent : IGameEvent
        {
            var condition = new HeardCondition();
            var listening = guidance.Get<IEventsDispatcher>().AddListener<TEvent>(heard =>
            {
                if (update is null) condition.IsTrue = true;
                else update(condition, heard);
            });
            guidance.UndoAtEnd(listening.Dispose);
            return condition;
        }

        /// <summary>Asks a question now, and again at each such event.</summary>
        public HeardCondition Hear<TEvent>(Func<bool> isTrue) where TEvent : IGameEvent
        {
            var condition = guidance.Hear<TEvent>((condition, _) => condition.IsTrue = isTrue());
            condition.IsTrue = isTrue();
            return condition;
        }
    }
}
