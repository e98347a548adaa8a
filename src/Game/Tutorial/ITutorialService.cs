using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Tutorial.Presentation;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <param name="ActiveGuidanceId">The lesson that now leads the player; -1 = none.</param>
public sealed record ActiveTutorialGuidanceChanged(int ActiveGuidanceId) : IGameEvent;

/// <summary>A lesson was added to the finished ones, or taken out.</summary>
public sealed record FinishedTutorialGuidancesUpdated : IGameEvent;

/// <summary>The player knows how to live on the island: the first lessons are over.</summary>
public sealed record TutorialCompletedEvent : IGameEvent;

/// <summary>
/// Decides which lesson runs when, and remembers on the server which ones the player has had. One lesson leads at a
/// time, the others wait for their turn; parallel ones run beside everything else.
/// </summary>
public interface ITutorialService : ITutorialPresentation
{
    /// <summary>Looks which lessons are due. Also ends a suspension.</summary>
    Task StartTutorialAsync();

    /// <summary>The lesson that leads the player; -1 = none.</summary>
    int CurrentlyActiveNonParallelGuidanceId { get; }

    /// <summary>Whether the tutorial is leading the player. Other advice holds back meanwhile.</summary>
    bool IsTutorialGuidanceActive { get; }

    /// <summary>The same, unless it only waits for something. Nothing opens by itself meanwhile.</summary>
    bool IsNonWaitingTutorialGuidanceActive { get; }

    bool IsTutorialGuidanceFinished(int tutorialGuidanceId);

    /// <summary>The lesson never comes again, whatever becomes of its run.</summary>
    Task SaveFinishedGuidanceAsync(TutorialGuidance guidance);

    Task RevertSavedFinishedGuidanceAsync(int guidanceId);

    /// <summary>Ends every lesson as if the player had followed it, until none is due.</summary>
    void SkipTutorial();

    /// <summary>Ends every lesson unfinished. None begins until <see cref="StartTutorialAsync"/>.</summary>
    void SuspendTutorial();

    /// <summary>Runs a lesson now, beside the others.</summary>
    void ForceStartGuidance(int guidanceId);
}
