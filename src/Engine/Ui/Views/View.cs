using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>Something that opens on a layer and closes with an answer: a dialog, a panel, a notice.</summary>
public abstract class View : UiNode
{
    readonly TaskCompletionSource shown = new();

    protected View() => Add(new RegisterUiIdentifier(UiIdentifier.Of(GetType())));

    /// <summary>What led the player here, if its opening and closing shall be tracked.</summary>
    public string? EntryPoint { get; init; }

    public virtual UiStackingCategory StackingCategory => UiStackingCategory.Dialog;

    /// <summary>Where it lies: on its own layer, unless a view on a higher one has opened it.</summary>
    public UiStackingCategory Layer { get; internal set; }

    /// <summary>Null inherits the background of the view behind it.</summary>
    public virtual DarkenBackgroundType? Darkening => DarkenBackgroundType.Full;

    /// <summary>Escape and a tap beside it close it.</summary>
    public virtual bool ClosesOnBackgroundTap => true;

    /// <summary>Dialogs behind it are out of sight until it closes.</summary>
    public virtual bool HidesDialogsBehind => true;

    /// <summary>Dialogs behind it are closed when it opens.</summary>
    public virtual bool ClosesDialogsBehind => false;

    /// <summary>The whole world is out of sight behind it, and needn't be drawn.</summary>
    public virtual bool HidesWorld => false;

    /// <summary>
    /// Another view hides it. Events, changed values and answers still reach it, but its time stands still: updates,
    /// animations and waits of <see cref="Stage"/> go on when it is in sight again.
    /// </summary>
    public bool IsCovered
    {
        get;
        internal set
        {
            if (field == value) return;
            field = value;
            Stage.Loop.StandsStill = value;
            if (value) Opacity = 0;
            else Guard.Run(this, uncovered => uncovered.OnUncovered());
        }
    }

    /// <summary>How many views of its layer stay in front of it when it opens.</summary>
    public virtual int ViewsInFront => 0;

    /// <summary>
    /// Ends when it has come onto the screen for the first time: the moment to celebrate and to fill lists.
    /// </summary>
    public Task Shown => shown.Task;

    /// <summary>In seconds since the start.</summary>
    internal double OpenedAt { get; set; }

    /// <summary>Ends when there is an answer, whatever it is.</summary>
    public abstract Task Ended { get; }

    /// <summary>Ends it with the answer "nothing": what happens when it is closed by force.</summary>
    public abstract void CompleteWithDefault();

    /// <summary>The player has pressed Escape while it is in front.</summary>
    public virtual void OnEscape()
    {
        if (ClosesOnBackgroundTap) Leave();
    }

    /// <summary>The player closes it without its button, and hears the same.</summary>
    protected internal void Leave()
    {
        Stage.Tools.Find<IAudioService>()?.Play("click");
        CompleteWithDefault();
    }

    /// <summary>Its show animation, played when it opens and when it is uncovered.</summary>
    protected internal virtual Task ShowAsync()
    {
        if (!Shown.IsCompleted)
        {
            Opacity = 0;
            Scale = new(.8f);
        }
        Tween.Fade(this, 1, .12f);
        return Tween.Scale(this, 1, .32f, Ease.OutBack).Ended;
    }

    protected internal virtual Task HideAsync()
    {
        Tween.Scale(this, .9f, .14f, Ease.InQuad);
        return Tween.Fade(this, 0, .14f, Ease.InQuad).Ended;
    }

    /// <summary>The view that hid it has gone. For what no event tells, such as a purchase that was declined.</summary>
    protected virtual void OnUncovered() { }

    protected override void ArrangeContent(Rect content)
    {
        foreach (var child in Placed)
            if (child.AlignX == Align.Stretch || child.AlignY == Align.Stretch) child.ArrangeWithMargin(content);
            else Fit(child, content);
    }

    internal override void Join(Stage newStage) => base.Join(newStage.WithOwnTime());

    internal void BeShown() => shown.TrySetResult();

    /// <summary>Releases callers that still await a destroyed view.</summary>
    internal void BeGone()
    {
        CompleteWithDefault();
        shown.TrySetCanceled();
    }

    /// <summary>What is too large for the window, or for the size that the player wants, is drawn smaller.</summary>
    static void Fit(UiNode child, Rect content)
    {
        var wanted = child.MeasureWithMargin(Vector2.Max(content.Size, UiRoot.Reference));
        var share = MathF.Min(1, MathF.Min(content.Width / wanted.X, content.Height / wanted.Y));
        var room = content.Size / share;
        child.ArrangeWithMargin(new(content.Center - room / 2, room));
        child.Zoom = share;
    }
}

/// <summary>A view that answers with a T. The first answer counts.</summary>
public abstract class View<T> : View
{
    readonly TaskCompletionSource<T?> answer = new();

    public Task<T?> Result => answer.Task;

    public sealed override Task Ended => answer.Task;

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
