using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Tutorial.Guidances;

/// <summary>
/// Runs one guidance. What that adds to the controller, and all that its steps have blocked, paused or shown, ends with
/// it, however it ends.
/// </summary>
public sealed class GuidanceController : SceneObject
{
    readonly Guidance guidance;
    readonly Dictionary<string, object> variables;
    readonly List<Action> undos = [];
    TaskCompletionSource<bool>? running;
    CancellationTokenSource stopping = new();

    public GuidanceController(Guidance guidance)
    {
        this.guidance = guidance;
        Name = guidance.Name;
        variables = new(guidance.Variables);
    }

    /// <summary>Cancelled when the run ends, by itself or by force.</summary>
    public CancellationToken Stopped => stopping.Token;

    /// <summary>Whether it shows nothing while the player is at something else, where others may lead them.</summary>
    public bool IsResting { get; set; }

    /// <summary>Every step begins with this, so one that comes late can't do anything after the end.</summary>
    /// <exception cref="OperationCanceledException">The run has ended.</exception>
    public new T Get<T>() where T : class
    {
        Stopped.ThrowIfCancellationRequested();
        return base.Get<T>();
    }

    /// <summary>Runs the guidance, or joins it if it is running. Answers whether it succeeded.</summary>
    public Task<bool> ExecuteAsync()
    {
        if (running is not null) return running.Task;
        stopping = new();
        var run = running = new();
        InBackground(() => RunAsync(run));
        return run.Task;
    }

    public void ForceFinish(bool withSuccess) => End(running)?.SetResult(withSuccess);

    public void SetBlackboardVariable(string variableName, object variableValue)
    {
        if (variables.ContainsKey(variableName)) variables[variableName] = variableValue;
        else Log.Error<GuidanceController>(
            $"Tried to set variable {variableName} on behaviour tree {Name}, but it does not exist.");
    }

    public T GetBlackboardVariable<T>(string variableName) => (T)variables[variableName];

    /// <summary>
    /// Lifts a block, a pause or the like when the run ends, the latest first. The same method counts once.
    /// </summary>
    public void UndoAtEnd(Action undo)
    {
        Stopped.ThrowIfCancellationRequested();
        if (!undos.Contains(undo)) undos.Add(undo);
    }

    /// <summary>For a step that can't do its work: <c>throw guidance.Failure("Could not find it!")</c></summary>
    /// <param name="message">For the log; empty for none.</param>
    /// <param name="step">The step's own name.</param>
    public StepFailedException Failure(string message = "", [CallerMemberName] string step = "")
    {
        if (message != "") Log.Error(step, message);
        return new(step);
    }

    protected override void OnDestroyed() => ForceFinish(withSuccess: false);

    async Task RunAsync(TaskCompletionSource<bool> run)
    {
        try
        {
            var isSuccess = await guidance.RunAsync(this);
            End(run)?.SetResult(isSuccess);
        }
        catch (Exception end) when (end is OperationCanceledException or StepFailedException)
        {
            End(run)?.SetResult(false);
        }
        catch (Exception failure) when (run == running)
        {
            End(run)?.SetException(failure);
        }
    }

    /// <summary>Cleans up and returns whom to answer: nobody if the run is over already or the game quits.</summary>
    TaskCompletionSource<bool>? End(TaskCompletionSource<bool>? run)
    {
        if (run is null || run != running) return null;
        running = null;
        stopping.Cancel();
        for (var last = undos.Count - 1; last >= 0; last--) Guard.Run(undos[last]);
        undos.Clear();
        DestroyChildren();
        return Stage.Loop.IsQuitting ? null : run;
    }
}

/// <summary>
/// A step couldn't do its work, and the log says why. The guidance ends without success unless it goes on by itself.
/// </summary>
public sealed class StepFailedException(string step) : Exception($"{step} failed");
