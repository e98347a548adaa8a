using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Tutorial.Guidances;

/// <summary>Runs one guidance. What that adds to the controller, such as an arrow, ends with it.</summary>
public sealed class GuidanceController : SceneObject
{
    readonly Guidance guidance;
    readonly Dictionary<string, object> variables;
    readonly Stack<IDisposable> undos = [];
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

    public new T Get<T>() where T : class => base.Get<T>();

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

    /// <summary>Disposes a block, pause or the like when the run ends, however it ends.</summary>
    public void UndoAtEnd(IDisposable undo) => undos.Push(undo);

    protected override void OnDestroyed() => ForceFinish(withSuccess: false);

    async Task RunAsync(TaskCompletionSource<bool> run)
    {
        try
        {
            var isSuccess = await guidance.RunAsync(this);
            End(run)?.SetResult(isSuccess);
        }
        catch (OperationCanceledException)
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
        while (undos.TryPop(out var undo)) Guard.Run(undo.Dispose);
        DestroyChildren();
        return Stage.Loop.IsQuitting ? null : run;
    }
}
