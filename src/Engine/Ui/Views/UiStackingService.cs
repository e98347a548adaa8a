using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>A layer got its first view.</summary>
public sealed record UiStackCategoryIsUseEvent(UiStackingCategory Category) : IGameEvent;

/// <summary>A layer's last view is gone.</summary>
public sealed record UiStackCategoryNotIsUseAnymoreEvent(UiStackingCategory Category) : IGameEvent;

public interface IUiStackingService
{
    /// <summary>Opens a view, waits for its answer and closes it: what nearly every caller wants.</summary>
    Task<T?> AskAsync<T>(View<T> view);

    /// <summary>The same, but not before every open dialog is closed: for what the game shows by itself.</summary>
    Task<T?> AskQueuedAsync<T>(View<T> view);

    /// <summary>For callers that go on working with the view while it is open. They dispose the result.</summary>
    OpenView<TView> Open<TView>(TView view) where TView : View;

    bool IsCategoryInUse(UiStackingCategory category);

    /// <summary>Answers all views of a layer with nothing, but for the top ones; their openers close them.</summary>
    void ForceClose(UiStackingCategory category, int stackOffset = 0);

    /// <summary>Open views, back to front.</summary>
    IReadOnlyList<View> Views { get; }
}

/// <summary>
/// Keeps the open views in order. What is visible follows from the list alone, so views may open and close in any
/// order, also while others still move.
/// </summary>
public sealed class UiStackingService(UiRoot root) : IUiStackingService
{
    readonly List<View> views = [];
    readonly Dictionary<View, ViewMotion> motions = [];
    readonly Queue<TaskCompletionSource> waiting = [];
    readonly DarkBackground background = new();

    public IReadOnlyList<View> Views => views;

    public async Task<T?> AskAsync<T>(View<T> view)
    {
        await using var open = Open(view);
        return await view.Result;
    }

    public async Task<T?> AskQueuedAsync<T>(View<T> view)
    {
        if (IsCategoryInUse(UiStackingCategory.Dialog) || waiting.Count > 0)
        {
            var turn = new TaskCompletionSource();
            waiting.Enqueue(turn);
            await turn.Task;
        }
        return await AskAsync(view);
    }

    public OpenView<TView> Open<TView>(TView view) where TView : View
    {
        if (view.ClosesDialogsBehind) ForceClose(UiStackingCategory.Dialog);
        var category = view.StackingCategory;
        var isFirst = !IsCategoryInUse(category);
        views.Insert(views.FindLastIndex(other => other.StackingCategory <= category) + 1, view);
        motions[view] = new(view);
        root[category].Add(view);
        if (isFirst) root.Stage.Events.SendEvent(new UiStackCategoryIsUseEvent(category));
        Arrange();
        return new(view, () => CloseAsync(view));
    }

    public bool IsCategoryInUse(UiStackingCategory category) => views.Exists(view => view.StackingCategory == category);

    public void ForceClose(UiStackingCategory category, int stackOffset = 0)
    {
        foreach (var view in views.Where(view => view.StackingCategory == category).SkipLast(stackOffset).ToList())
            view.CompleteWithDefault();
    }

    /// <summary>Answers the front-most view that can be closed from outside. False if there is none.</summary>
    public bool CloseFront()
    {
        var front = views.FindLast(view => view.StackingCategory is >= UiStackingCategory.Chat and <= UiStackingCategory.Tutorial);
        if (front is null) return false;
        if (front.ClosesOnBackgroundTap) front.CompleteWithDefault();
        return true;
    }

    async Task CloseAsync(View view)
    {
        if (!views.Remove(view)) return;
        view.CompleteWithDefault();
        Arrange();
        try
        {
            await motions[view].ShowAsync(false);
        }
        finally
        {
            motions.Remove(view);
            view.Destroy();
            LayerLeft(view.StackingCategory);
        }
    }

    void LayerLeft(UiStackingCategory category)
    {
        if (IsCategoryInUse(category)) return;
        root.Stage.Events.SendEvent(new UiStackCategoryNotIsUseAnymoreEvent(category));
        if (category == UiStackingCategory.Dialog && waiting.TryDequeue(out var next)) next.SetResult();
    }

    /// <summary>Shows each view that none in front of it hides, and puts the dark layer behind the front-most that has one.</summary>
    void Arrange()
    {
        var isCovered = false;
        foreach (var view in views.AsEnumerable().Reverse())
        {
            var isDialog = view.StackingCategory == UiStackingCategory.Dialog;
            var isVisible = !isDialog || !isCovered;
            Guard.InBackground(() => motions[view].ShowAsync(isVisible));
            isCovered |= view.HidesDialogsBehind && view.StackingCategory >= UiStackingCategory.Dialog;
        }
        background.PutBehind(views, root);
    }
}
