using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Elements;

/// <summary>Finds the controls of a view by what they show, whether or not their author gave them a kind.</summary>
public static class ControlSearch
{
    /// <param name="name">The control's name, or the key of a text on it.</param>
    public static Pressable? FindControl(this SceneObject view, string name) =>
        view.All<Pressable>().FirstOrDefault(control => control.Name == name
            || control.All<Localizer>().Any(text => text.Shows is LocalizerParams.Keyed keyed && keyed.Key == name));
}
