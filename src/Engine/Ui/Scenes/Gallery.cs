using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

/// <summary>
/// Widgets and dialogs alone, with sample data. People look at them by name; tests press the same ones.
/// </summary>
public sealed class Gallery(UiRoot root, IUiStackingService views)
{
    readonly SortedDictionary<string, Func<UiNode>> scenes = new(StringComparer.Ordinal);

    public IReadOnlyCollection<string> Names => scenes.Keys;

    /// <summary>Views are opened as in the game; all else is laid on a panel.</summary>
    public void Add(string name, Func<UiNode> create) => scenes.Add(name, create);

    public UiNode Show(string name)
    {
        if (!scenes.TryGetValue(name, out var create))
            throw new KeyNotFoundException($"The gallery has no scene {name}. It has: {string.Join(", ", Names)}");
        var scene = create();
        if (scene is View view) views.Open(view);
        else root[UiStackingCategory.Hud].Add(new Panel
        {
            Style = Plates.Dialog, Padding = 45, Align = Align.Center, Children = [scene],
        });
        return scene;
    }
}
