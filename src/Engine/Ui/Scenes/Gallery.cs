using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

/// <summary>
/// Widgets and dialogs alone, with sample data. People look at them by name; tests press the same ones.
/// </summary>
public sealed class Gallery(IUiStackingService views)
{
    readonly SortedDictionary<string, Func<UiNode>> scenes = new(StringComparer.Ordinal);

    public IReadOnlyCollection<string> Names => scenes.Keys;

    /// <summary>Views are opened as in the game; all else gets a dialog around it.</summary>
    public void Add(string name, Func<UiNode> create) => scenes.Add(name, create);

    /// <summary>Opens a scene; without a name, all of them to choose from.</summary>
    public View Show(string name)
    {
        var open = views.Open(name == "" ? new GalleryIndex(this) : Create(name));
        Guard.InBackground(async () =>
        {
            await open.Instance.Ended;
            await open.DisposeAsync();
        });
        return open.Instance;
    }

    View Create(string name)
    {
        if (!scenes.TryGetValue(name, out var create))
            throw new KeyNotFoundException($"The gallery has no scene {name}. It has: {string.Join(", ", Names)}");
        var scene = create();
        return scene as View ?? new WidgetView(name, scene);
    }
}
