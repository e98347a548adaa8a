using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Tutorial;

public sealed record TutorialCompletedEvent : IGameEvent;

public interface ITutorialService
{
    /// <summary>Whether the tutorial is leading the player. Other advice holds back meanwhile.</summary>
    bool IsTutorialGuidanceActive { get; }

    /// <summary>The same, unless it only waits for something. Nothing opens by itself meanwhile.</summary>
    bool IsNonWaitingTutorialGuidanceActive { get; }

    bool IsTutorialGuidanceFinished(int id);

    /// <summary>An arrow beside a control, until the result is disposed. Any number may show at once.</summary>
    /// <param name="offset">On which side: (1, 0) is to the right.</param>
    /// <param name="degrees">Clockwise; at 0 it points to the right.</param>
    IDisposable CreateAndShowNonUniqueUiFloatingPointer(UiNode target, Vector2 offset, float degrees);
}

/// <param name="ActiveGuidanceId">The lesson that now leads the player; -1 = none.</param>
public sealed record ActiveTutorialGuidanceChanged(int ActiveGuidanceId) : IGameEvent;
