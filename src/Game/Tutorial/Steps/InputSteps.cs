using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Switches off what the player can do, until the guidance ends or switches it on again.</summary>
public static class InputSteps
{
    static readonly Type Blocker = typeof(InputSteps);

    static readonly InputMap[] Maps =
        [IslandInput.Navigation, IslandInput.Common, FishingInput.Fishing, FishingInput.Reeling];

    extension(GuidanceController guidance)
    {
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

        public void EnableDisableAllInputActions(bool enable)
        {
            var input = guidance.PrepareInput();
            if (enable) UnblockAll(input);
            else foreach (var map in Maps) input.BlockAllActionsOnMap(map, Blocker);
        }

        IInputService PrepareInput()
        {
            var input = guidance.Get<IInputService>();
            guidance.UndoAtEnd(input.UnblockAll);
            return input;
        }
    }

    internal static void UnblockAll(this IInputService input)
    {
        foreach (var map in Maps) input.UnblockAllActionsOnMap(map, Blocker);
    }
}
