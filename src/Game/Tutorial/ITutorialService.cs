using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Tutorial;

public sealed record TutorialCompletedEvent : IGameEvent;

public interface ITutorialService
{
    /// <summary>Whether the tutorial is leading the player. Other advice holds back meanwhile.</summary>
    bool IsTutorialGuidanceActive { get; }

    /// <summary>The same, unless it only waits for something. Nothing opens by itself meanwhile.</summary>
    bool IsNonWaitingTutorialGuidanceActive { get; }

    bool IsTutorialGuidanceFinished(int id);
}

/// <param name="ActiveGuidanceId">The lesson that now leads the player; -1 = none.</param>
public sealed record ActiveTutorialGuidanceChanged(int ActiveGuidanceId) : IGameEvent;
