namespace Kestrel.Tidewood.Game.Core.Application;

public interface IInitializationStateService
{
    /// <summary>True from the first login on, also while the connection is lost.</summary>
    bool IsGameReady { get; }

    void SetGameReady(bool isReady);
}

sealed class InitializationStateService : IInitializationStateService
{
    public bool IsGameReady { get; private set; }

    public void SetGameReady(bool isReady) => IsGameReady = isReady;
}
