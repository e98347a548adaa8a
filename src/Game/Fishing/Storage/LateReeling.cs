using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>
/// The player is still clicking from the fight when the dialogs about a catch open. That goes on by rhythm for longer
/// than the moment by which every press lags behind the picture.
/// </summary>
static class LateReeling
{
    /// <summary>By then, even somebody who goes on clicking has seen the catch.</summary>
    public const double LongestLook = 1.5;

    /// <summary>Seconds without a press that tell that the player has stopped reeling.</summary>
    const double Calm = .5;

    /// <summary>Keeps buttons deaf until the player has stopped.</summary>
    /// <param name="dialog">Where they are.</param>
    /// <param name="atMost">Seconds.</param>
    /// <param name="buttons">Those that a late press must not reach.</param>
    public static async Task IgnoreReelingAsync(this View dialog, double atMost, params Button[] buttons)
    {
        foreach (var button in buttons) button.Interactable = false;
        var input = dialog.Stage.Tools.Get<IInputService>();
        var loop = dialog.Stage.Loop;
        var (opened, lastPress, pointer) = (loop.Now, loop.Now, input.PointerPosition);
        await loop.Until(() =>
        {
            var isMoving = input.PointerPosition != pointer;
            pointer = input.PointerPosition;
            if (input.IsPointerPressed || (input.SecondsOfRest == 0 && !isMoving)) lastPress = loop.Now;
            return loop.Now - lastPress >= Calm || loop.Now - opened >= atMost;
        });
        foreach (var button in buttons) button.Interactable = true;
    }
}
