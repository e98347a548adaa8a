using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Views;

public static class ViewKeys
{
    /// <summary>
    /// Calls when a key of the action is pressed, until disposed. Dialogs share their keys, which belong to the front one
    /// alone; on the island they count while none is open.
    /// </summary>
    public static IDisposable OnKey(this SceneObject receiver, InputAction action, Action press)
    {
        var tools = receiver.Stage.Tools;
        return tools.Get<IInputService>().InputPerformed.Add(action, _ =>
        {
            if (receiver.FindAbove<View>() == tools.Get<IUiStackingService>().Front) press();
        });
    }
}
