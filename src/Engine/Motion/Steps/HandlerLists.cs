namespace Kestrel.Tidewood.Engine.Motion.Steps;

/// <summary>Starts all steps and waits for all of them. It fails like the first of them that failed.</summary>
public sealed class SceneAsyncHandlerParallelList(params ASceneAsyncHandler[] handlers) : ASceneAsyncHandler
{
    public override void Prepare()
    {
        foreach (var handler in handlers) handler.Prepare();
    }

    public override async Task ExecuteAsync()
    {
        var running = handlers.Select(handler => handler.ExecuteAsync()).ToList();
        foreach (var step in running) await Task.WhenAny(step);
        foreach (var step in running) await step;
    }
}

/// <summary>Runs steps one after another, up to the first that fails.</summary>
public sealed class SceneAsyncHandlerSequenceList(params ASceneAsyncHandler[] handlers) : ASceneAsyncHandler
{
    public override void Prepare()
    {
        foreach (var handler in handlers) handler.Prepare();
    }

    public override async Task ExecuteAsync()
    {
        foreach (var handler in handlers) await handler.ExecuteAsync();
    }
}
