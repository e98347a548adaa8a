namespace Kestrel.Tidewood.Game.Core.Application;

/// <summary>For settings that need a fresh start.</summary>
public interface IRestartAppHandler
{
    /// <summary>With this exit code the game asks its program to start again, once the world is closed.</summary>
    const int RestartExitCode = 75;

    /// <summary>If not, <see cref="RestartApplication"/> only quits.</summary>
    bool DoesSupportRestart { get; }

    void RestartApplication();
}

sealed class RestartAppHandler(bool doesSupportRestart) : GameService, IRestartAppHandler
{
    public bool DoesSupportRestart => doesSupportRestart;

    public void RestartApplication() =>
        Get<ISafeQuitService>().QuitGame(doesSupportRestart ? IRestartAppHandler.RestartExitCode : 0);
}
