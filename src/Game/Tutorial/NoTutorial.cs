namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>The tutorial service of a game without a tutorial.</summary>
sealed class NoTutorial : ITutorialService
{
    public bool IsTutorialGuidanceActive => false;

    public bool IsNonWaitingTutorialGuidanceActive => false;

    public bool IsTutorialGuidanceFinished(int id) => false;
}
