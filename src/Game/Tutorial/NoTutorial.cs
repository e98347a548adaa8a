namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>Nobody leads the player.</summary>
sealed class NoTutorial : ITutorialService
{
    public bool IsTutorialGuidanceActive => false;

    public bool IsNonWaitingTutorialGuidanceActive => false;

    public bool IsTutorialGuidanceFinished(int id) => false;
}
