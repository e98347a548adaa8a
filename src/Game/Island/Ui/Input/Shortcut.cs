using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Ui.Input;

/// <summary>Lets a key press the button that it sits on, unless a dialog lies in front of that.</summary>
sealed class Shortcut(InputAction action) : Component
{
    protected override void OnEnabled() => UntilOff(Get<IInputService>().InputPerformed.Add(action, _ => Press()));

    void Press()
    {
        var front = Get<IUiStackingService>().Views.LastOrDefault();
        if (Object.FindAbove<View>() == front) InBackground(((Pressable)Object).PressAsync);
    }
}
