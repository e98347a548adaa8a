namespace Kestrel.Tidewood.Game.Core;

/// <summary>The one way for the game to end itself.</summary>
public interface ISafeQuitService
{
    bool IsGameQuitting { get; }

    /// <param name="exitCode">The process's exit code; 0 for success.</param>
    void QuitGame(int exitCode = 0);
}

sealed class SafeQuitService : GameService, ISafeQuitService
{
    public int ExitCode { get; private set; }

    public bool IsGameQuitting => Loop.IsQuitting;

    public void QuitGame(int exitCode = 0)
    {
        if (Loop.IsQuitting) return;
        ExitCode = exitCode;
        Loop.Quit();
    }
}
