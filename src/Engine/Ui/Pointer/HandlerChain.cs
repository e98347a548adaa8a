using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>
/// The candidate handlers at a point: the front-most object, then its ancestors, each before its components.
/// What isn't interactable is left out, with all that is in it.
/// </summary>
sealed class HandlerChain
{
    readonly List<object> handlers = [];

    public void Find(UiNode? from)
    {
        handlers.Clear();
        for (SceneObject? at = from; at is not null; at = at.Parent)
        {
            if (at is not UiNode { TakesPointer: false }) Add(at);
            if (at is UiNode { Interactable: false }) handlers.Clear();
        }
    }

    public T? First<T>() where T : class
    {
        foreach (var handler in handlers)
            if (handler is T match) return match;
        return null;
    }

    /// <summary>A copy, because handlers may change the interface.</summary>
    public List<T> All<T>() where T : class => [.. handlers.OfType<T>()];

    public void AddTo<T>(List<T> list) where T : class
    {
        foreach (var handler in handlers)
            if (handler is T match) list.Add(match);
    }

    void Add(SceneObject at)
    {
        handlers.Add(at);
        for (var i = 0; i < at.Components.Count; i++)
            if (at.Components[i].IsEnabled) handlers.Add(at.Components[i]);
    }
}
