using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

/// <summary>
/// Widgets and dialogs alone, with sample data. People look at them by name; tests press the same ones.
/// </summary>
public sealed class Gallery(IUiStackingService views)
{
    readonly SortedDictionary<string, Func<Task<UiNode>>> scenes = new(StringComparer.Ordinal);

    public IReadOnlyCollection<string> Names => scenes.Keys;

    /// <summary>Completes when the scenes' sample state is ready. They don't open before.</summary>
    public Task Ready { private get; set; } = Task.CompletedTask;

    public bool IsReady => Ready.IsCompleted;

    /// <summary>Views are opened as in the game; all else gets a dialog around it.</summary>
    public void Add(string name, Func<UiNode> create) => Add(name, () => Task.FromResult(create()));

    /// <summary>A scene that brings about the state it needs first.</summary>
    public void Add(string name, Func<Task<UiNode>> createAsync) => scenes.Add(name, createAsync);

    /// <summary>Opens a scene; without a name, all of them to choose from.</summary>
    public async Task<View> ShowAsync(string name) => Open(name, await PrepareAsync(name));

    /// <summary>Creates what <see cref="Open"/> shows, once the sample state that it needs is there.</summary>
    public async Task<UiNode> PrepareAsync(string name)
    {
        if (name != "" && !scenes.ContainsKey(name))
            throw new KeyNotFoundException($"The gallery has no scene {name}. It has: {string.Join(", ", Names)}");
        await Ready;
        return name == "" ? new GalleryIndex(this) : await scenes[name]();
    }

    public View Open(string name, UiNode scene)
    {
        var open = views.Open(scene as View ?? new WidgetView(name, scene));
        Guard.InBackground(async () =>
        {
            await open.Instance.Ended;
            await open.DisposeAsync();
        });
        return open.Instance;
    }
}
