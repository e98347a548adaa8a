using System.Numerics;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Audio.Mixing;
using Kestrel.Tidewood.Engine.Audio.Recordings;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Engine.Tests.Audio;

/// <summary>Plays sounds on virtual time and listens at the mixer.</summary>
sealed class AudioGame : IDisposable
{
    public AudioGame() =>
        Service = new(Library, new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")), Loop, Camera, new(1))
        {
            Mixer = new(),
        };

    public GameLoop Loop { get; } = new();

    public SoundLibrary Library { get; } = new();

    public WorldCamera Camera { get; } = new();

    public AudioService Service { get; }

    /// <summary>An even sound of one second.</summary>
    public static ClipSource Hum { get; } =
        new(_ => new Recording([.. Enumerable.Repeat(new Vector2(.1f), Mixer.Rate)]));

    public void Run(double seconds)
    {
        while (Loop.OutsideWork > 0)
        {
            Loop.WaitForOutsideWork(TimeSpan.FromSeconds(10));
            Loop.ResumeTasks();
        }
        Loop.Begin(seconds);
        Loop.ResumeTasks();
        Service.OnUpdate(Loop.Delta);
        Loop.End();
    }

    /// <summary>How loud it is for each ear after a twentieth of a second, in hums.</summary>
    public Vector2 Listen()
    {
        var frames = new Vector2[Mixer.Rate / 20];
        Service.Mixer!.Mix(frames);
        return frames[^1] / .1f;
    }

    public void Dispose() => Loop.Dispose();
}
