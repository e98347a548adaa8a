using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

/// <summary>A game that is nothing but its entities. Each frame takes a quarter of a second.</summary>
sealed class EntityGame : ITimeService, IDisposable
{
    public const float Delta = .25f;

    readonly TestStage scene = new();

    public EntityGame()
    {
        Stage.Tools.AddTool(this);
        Systems = new(Stage);
    }

    public Stage Stage => scene.Stage;

    public GameSystems Systems { get; }

    public World World => Systems.World;

    public double CurrentUtcTimestampDouble { get; private set; } = 1000;

    public int CurrentUtcTimestampInt => (int)CurrentUtcTimestampDouble;

    public int ClientSessionLengthInMs => 0;

    public DateTime CurrentTimeServer => DateTime.UnixEpoch.AddSeconds(CurrentUtcTimestampDouble);

    public DateTime CurrentTimeLocal => CurrentTimeServer;

    public void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            CurrentUtcTimestampDouble += Delta;
            scene.Run(Delta, Delta);
            Systems.Update(Delta);
        }
    }

    public static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-5f, $"{actual} instead of {expected}");

    public void Dispose() => scene.Dispose();
}
