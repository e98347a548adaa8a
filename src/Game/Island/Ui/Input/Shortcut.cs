using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Ui.Input;

/// <summary>Lets a key press the button that it sits on, unless that is deaf or a dialog lies in front of it.</summary>
sealed class Shortcut(InputAction action) : Component
{
    protected override void OnEnabled() => UntilOff(Get<IInputService>().InputPerformed.Add(action, _ => Press()));

    void Press()
    {
        for (var node = Object as UiNode; node is not null; node = node.Parent as UiNode)
            if (!node.Interactable) return;
        var front = Get<IUiStackingService>().Views.LastOrDefault();
        if (Object.FindAbove<View>() == front) InBackground(((Pressable)Object).PressAsync);
    }
}
