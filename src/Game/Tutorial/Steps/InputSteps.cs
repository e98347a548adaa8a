using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Switches off what the player can do, until the guidance ends or switches it on again.</summary>
public static class InputSteps
{
    static readonly Type Blocker = typeof(InputSteps);

    /// <summary>Casting stays possible.</summary>
    static readonly InputAction[] All =
    [
        .. IslandInput.Navigation.Actions, TutorialWidget.TutorialWidgetContinue,
        .. IslandInput.Common.Actions, UiInput.Back, UiInput.BackByRightClick,
        .. FishingInput.Fishing.Actions, .. FishingInput.Reeling.Actions,
    ];

    extension(GuidanceController guidance)
    {
        /// <param name="forPlatform">Elsewhere nothing changes; by default it counts everywhere.</param>
        public void EnableDisableInputAction(
            bool enable, IEnumerable<InputAction> actions, Platform forPlatform = Platform.None)
        {
            if (!forPlatform.HasFlag(Platform.None) && !PlatformUtils.IsCurrentPlatform(forPlatform)) return;
            var input = guidance.PrepareInput();
            foreach (var action in actions)
            {
                if (enable) input.UnblockAction(action, Blocker);
                else input.BlockAction(action, Blocker);
            }
        }

        /// <summary>Also Escape, and the tap that goes on when somebody has spoken. The interface stays.</summary>
        public void EnableDisableAllInputActions(bool enable = false) => guidance.EnableDisableInputAction(enable, All);

        IInputService PrepareInput()
        {
            var input = guidance.Get<IInputService>();
            guidance.UndoAtEnd(input.UnblockAll);
            return input;
        }
    }

    internal static void UnblockAll(this IInputService input) => input.EnableAllInput(Blocker);
}
