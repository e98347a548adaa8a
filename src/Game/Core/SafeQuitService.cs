using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>The one way for the game to end itself.</summary>
public interface ISafeQuitService
{
    /// <param name="exitCode">What the program tells whoever started it; 0 = all is well.</param>
    void QuitGame(int exitCode = 0);
}

sealed class SafeQuitService(ISaveService settings) : GameService, ISafeQuitService
{
    public int ExitCode { get; private set; }

    public void QuitGame(int exitCode = 0)
    {
        if (Loop.IsQuitting) return;
        ExitCode = exitCode;
        Loop.Quit();
    }

    protected override void Initialize() => Loop.Quitting.Register(() => Guard.Run(settings.Save));
}
