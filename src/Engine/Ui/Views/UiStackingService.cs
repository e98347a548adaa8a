using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>
/// Keeps the open views in order. What is visible follows from the list alone, so views may open and close in any
/// order, also while others still move.
/// </summary>
public sealed class UiStackingService(UiRoot root) : IUiStackingService
{
    readonly List<View> views = [];
    readonly Dictionary<View, ViewMotion> motions = [];
    readonly HashSet<UiStackingCategory> used = [];
    readonly QueueingService queue = new();
    readonly DarkBackground background = new();
    int arrangement, watchedThings;

    public IReadOnlyList<View> Views => views;

    public async Task<T?> AskAsync<T>(View<T> view)
    {
        var open = Open(view);
        try
        {
            return await view.Result;
        }
        finally
        {
            open.CloseInBackground();
        }
    }

    public async Task<T?> AskQueuedAsync<T>(View<T> view)
    {
        using var turn = await queue.QueueAsync(QueuingServiceGroup.Dialogs);
        await root.Stage.Loop.Until(() => !IsQueueKeptWaiting && !used.Contains(UiStackingCategory.Dialog));
        return await AskAsync(view);
    }

    public async Task KeepQueueWaitingAsync(Task watched)
    {
        watchedThings++;
        using var end = new DisposeAction(() => watchedThings--);
        await watched;
    }

    public bool IsQueueKeptWaiting => watchedThings > 0;

    public OpenView<TView> Open<TView>(TView view) where TView : View
    {
        if (view.ClosesDialogsBehind) ForceClose(UiStackingCategory.Dialog, view.ViewsInFront);
        var category = view.Layer = LayerFor(view);
        var inFront = Math.Min(view.ViewsInFront, views.Count(other => other.Layer == category));
        var index = views.FindLastIndex(other => other.Layer <= category) + 1 - inFront;
        var layer = root[category];
        layer.Insert(inFront == 0 ? layer.Children.Count : views[index].SiblingIndex, view);
        views.Insert(index, view);
        view.OpenedAt = root.Stage.Loop.Now;
        motions[view] = new(view);
        view.UntilDestroyed.UnsafeRegister(_ => Guard.InBackground(() => CloseAsync(view)), null);
        if (used.Add(category)) root.Stage.Events.SendEvent(new UiStackCategoryIsUseEvent(category));
        Rearrange();
        root.Stage.Events.SendEvent(new ViewOpenedEvent(view));
        return new(view, () => CloseAsync(view));
    }

    public bool IsWorldHidden => views.Exists(view => view.HidesWorld);

    public bool IsDimmed(UiNode control) => background.Dims(control, views);

    public bool IsCategoryInUse(UiStackingCategory category) => views.Exists(view => view.Layer == category);

    public void ForceClose(UiStackingCategory category, int stackOffset = 0)
    {
        foreach (var view in views.Where(view => view.Layer == category).SkipLast(stackOffset).ToList())
            view.CompleteWithDefault();
    }

    /// <summary>Answers the front-most view that can be closed from outside. False if there is none.</summary>
    public bool CloseFront()
    {
        var front = views.FindLast(view =>
            view.Layer is >= UiStackingCategory.Chat and <= UiStackingCategory.Tutorial);
        if (front is null) return false;
        front.OnEscape();
        return true;
    }

    /// <summary>Shows each view that none in front of it hides, and puts the dark layer where it belongs.</summary>
    public void Rearrange()
    {
        var current = ++arrangement;
        var isCovered = false;
        foreach (var view in views.AsEnumerable().Reverse().ToList())
        {
            motions[view].ShowAsync(view.Layer != UiStackingCategory.Dialog || !isCovered);
            if (current != arrangement) return; // One has opened or closed another, and all have been arranged anew.
            isCovered |= view.HidesDialogsBehind && view.Layer >= UiStackingCategory.Dialog;
        }
        background.PutBehind(views, root);
    }

    /// <summary>A dialog that a button opens lies in front of the view that the button is in.</summary>
    UiStackingCategory LayerFor(View view)
    {
        var own = view.StackingCategory;
        if (own != UiStackingCategory.Dialog) return own; // A toast may come up while any button is at work.
        var front = ((IUiStackingService)this).Front;
        return front?.Layer > own && front.All<Pressable>().Any(button => button.IsBusy) ? front.Layer : own;
    }

    async Task CloseAsync(View view)
    {
        if (!views.Remove(view)) return;
        view.BeGone();
        if (root.Stage.Loop.IsQuitting) return;
        root.Stage.Events.SendEvent(new ViewClosedEvent(view));
        Rearrange();
        await motions[view].ShowAsync(false);
        motions.Remove(view);
        view.Destroy();
        view.Stage.Loop.StandsStill = false; // What was begun in it and doesn't end with it, such as a request's pause.
        var category = view.Layer;
        if (!IsCategoryInUse(category) && used.Remove(category))
            root.Stage.Events.SendEvent(new UiStackCategoryNotIsUseAnymoreEvent(category));
    }
}
