using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>Something that opens on a layer and closes again: a dialog, a panel, a notice. Whoever opens it gets an answer.</summary>
public abstract class View : UiNode
{
    public virtual UiStackingCategory StackingCategory => UiStackingCategory.Dialog;

    /// <summary>Nothing: it shares what the view behind it has.</summary>
    public virtual DarkenBackgroundType? Darkening => DarkenBackgroundType.Full;

    /// <summary>Escape and a tap beside it close it.</summary>
    public virtual bool ClosesOnBackgroundTap => true;

    /// <summary>Dialogs behind it are out of sight until it closes.</summary>
    public virtual bool HidesDialogsBehind => true;

    /// <summary>Dialogs behind it are closed when it opens.</summary>
    public virtual bool ClosesDialogsBehind => false;

    /// <summary>Ends it with the answer "nothing": what happens when it is closed by force.</summary>
    public abstract void CompleteWithDefault();

    /// <summary>Its way onto the screen. The token ends when it is to hide again.</summary>
    protected internal virtual Task ShowAsync(CancellationToken token) => Task.CompletedTask;

    protected internal virtual Task HideAsync(CancellationToken token) => Task.CompletedTask;

    protected override void OnDestroyed() => CompleteWithDefault();
}

/// <summary>A view that answers with a T. The first answer counts.</summary>
public abstract class View<T> : View
{
    readonly TaskCompletionSource<T?> answer = new();

    public Task<T?> Result => answer.Task;

    public void Complete(T? result) => answer.TrySetResult(result);

    public sealed override void CompleteWithDefault() => Complete(default);
}

/// <summary>An open view. Disposing it plays its closing and frees it.</summary>
public sealed class OpenView<TView>(TView instance, Func<Task> close) : IAsyncDisposable where TView : View
{
    Task? closing;

    public TView Instance => instance;

    public bool IsDisposed => closing is not null;

    public ValueTask DisposeAsync() => new(closing ??= close());

    public void CloseInBackground() => Guard.InBackground(() => DisposeAsync().AsTask());
}
