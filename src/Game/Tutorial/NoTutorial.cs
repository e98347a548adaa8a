/*
 * Reports guidance as neither active nor finished, whatever the id, yet still shows pointers on
 * request.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>The tutorial service of a game without a tutorial.</summary>
sealed class NoTutorial : ITutorialService
{
    public bool IsTutorialGuidanceActive => false;

    public bool IsNonWaitingTutorialGuidanceActive => false;

    public bool IsTutorialGuidanceFinished(int id) => false;

    public IDisposable CreateAndShowNonUniqueUiFloatingPointer(UiNode target, Vector2 offset, float degrees)
    {
        var layer = target.Stage.Tools.Get<UiRoot>()[UiStackingCategory.Tutorial];
        // The caller owns the pointer: disposing the result destroys it, and nothing here keeps it
        // for a later cleanup.
        return new DisposeAction(layer.Add(new UiFloatingPointer(target, offset, degrees)).Destroy);
    }
}
