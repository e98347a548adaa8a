using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>A layer got its first view.</summary>
public sealed record UiStackCategoryIsUseEvent(UiStackingCategory Category) : IGameEvent;

/// <summary>A layer's last view is gone.</summary>
public sealed record UiStackCategoryNotIsUseAnymoreEvent(UiStackingCategory Category) : IGameEvent;

public sealed record ViewOpenedEvent(View View) : IGameEvent;

/// <summary>It has its answer, and begins to leave the screen.</summary>
public sealed record ViewClosedEvent(View View) : IGameEvent;

public interface IUiStackingService
{
    /// <summary>
    /// Opens a view, waits for its answer and closes it: what nearly every caller wants. The caller goes on while the
    /// view still leaves the screen.
    /// </summary>
    Task<T?> AskAsync<T>(View<T> view);

    /// <summary>The same, but not before every open dialog is closed: for what the game shows by itself.</summary>
    Task<T?> AskQueuedAsync<T>(View<T> view);

    /// <summary>Queued views wait until something else has ended that the player is looking at.</summary>
    Task KeepQueueWaitingAsync(Task watched);

    /// <summary>Whether something keeps queued views waiting that is no dialog.</summary>
    bool IsQueueKeptWaiting { get; }

    /// <summary>For callers that go on working with the view while it is open. They dispose the result.</summary>
    OpenView<TView> Open<TView>(TView view) where TView : View;

    bool IsCategoryInUse(UiStackingCategory category);

    /// <summary>Whether a control lies in the dark behind a view.</summary>
    bool IsDimmed(UiNode control);

    /// <summary>Answers all views of a layer with nothing, but for the top ones; their openers close them.</summary>
    void ForceClose(UiStackingCategory category, int stackOffset = 0);

    /// <summary>Call after a view has changed how it treats what lies behind it.</summary>
    void Rearrange();

    /// <summary>Open views, back to front.</summary>
    IReadOnlyList<View> Views { get; }

    /// <summary>The view that keys go to. Toasts pass over it without taking them.</summary>
    View? Front => Views.LastOrDefault(view => view.Layer != UiStackingCategory.InGameNotification);
}
