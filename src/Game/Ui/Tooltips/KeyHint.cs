using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>Names the first key of an action in the tooltip of its object, and gives it one if it has none.</summary>
public class KeyHint(InputAction action) : Component, IHarmlessPress
{
    protected InputAction Action => action;

    /// <summary>What the tooltip says otherwise, with the key below it.</summary>
    internal UiNode AddTo(UiNode? explanation)
    {
        var hint = new KeyLabel(NameOf(((PressGesture)action.Gesture).Keys[0]));
        return explanation is null ? hint : new Column { Spacing = 6, Children = [explanation, hint] };
    }

    protected override void OnStarted()
    {
        if (!Object.Components.OfType<TooltipController>().Any()) Object.Add(new TooltipController(() => null));
    }

    static LocalizerParams NameOf(Key key) => key switch
    {
        Key.Enter => LocalizerParams.CreateText("keys.enter"),
        Key.Escape => LocalizerParams.CreateText("keys.escape"),
        >= Key.D0 and <= Key.D9 => LocalizerParams.CreateNumber(key - Key.D0),
        _ => LocalizerParams.CreateUnlocalizedPlainText($"{key}"),
    };
}

/// <summary>The line of a tooltip that names a key.</summary>
sealed class KeyLabel : Localizer
{
    public KeyLabel(LocalizerParams key) : base("keys.hint", key) => Style = TextStyles.Soft with { Size = 25 };
}
