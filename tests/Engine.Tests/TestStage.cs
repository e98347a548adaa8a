/*
 * Runs a Stage on its own GameLoop, whose time moves only when Run steps it in equal frames.
 * Errors are collected from the log throughout and checked on disposal, so a test must dispose the
 * stage to notice them.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests;

/// <summary>A scene on virtual time. Logged errors fail the test.</summary>
public sealed class TestStage : IDisposable
{
    readonly GameLoop loop = new();
    readonly List<string> errors = [];
    readonly IDisposable log;

    public TestStage()
    {
        // Listening starts before the stage is built, so errors from its constructor count too.
        log = Log.To(line =>
        {
            if (line.Level == LogLevel.Error) errors.Add(line.ToString());
        });
        Stage = new(loop);
    }

    public Stage Stage { get; }

    public T Add<T>(T child) where T : SceneObject => Stage.Root.Add(child);

    public void Run(double seconds, float frame = .01f)
    {
        // Rounding absorbs the inexact float frame: Run(.3) gives 30 frames.
        for (var left = (int)Math.Round(seconds / frame); left > 0; left--)
        {
            loop.Begin(frame);
            loop.ResumeTasks();
            Stage.Update(loop.Delta);
            loop.End();
        }
    }

    public void Dispose()
    {
        // The loop ends while the log is still heard, and the check comes last so that a failure
        // skips no clean-up.
        loop.Dispose();
        log.Dispose();
        Assert.Empty(errors);
    }
}
