using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>
/// Lets the entries of a list appear one after another, and scrolls along. Once the player scrolls, or anything fails,
/// the rest is there at once.
/// </summary>
sealed class ListEntranceAnimation<T>(RecyclingList<T> list)
{
    /// <summary>Seconds before each entry, in which the list scrolls to it if need be.</summary>
    const float Pause = .08f;

    readonly TaskCompletionSource ended = new();
    bool isStarted;
    int next;

    public Task Ended => ended.Task;

    public void Prepare(ListCell<T> cell)
    {
        if (cell.Index < next) cell.AppearanceAnimation.Show(cell);
        else cell.AppearanceAnimation.Hide(cell);
    }

    public void Start()
    {
        if (!isStarted) Guard.InBackground(RunAsync);
        isStarted = true;
    }

    async Task RunAsync()
    {
        try
        {
            if (list.FindAbove<View>() is { } view) await view.Shown.WaitAsync(list.UntilDisabled);
            for (; next < list.Items.Count; next++)
            {
                if (list.IsWhole(next)) await list.Stage.Loop.Delay(Pause, list.UntilDisabled);
                else if (!await list.JumpToAsync(next, Pause, at: 1)) break;
                if (list.CellAt(next) is { } cell)
                    await Task.WhenAny(cell.AppearanceAnimation.PlayAppearanceAnimationAsync(cell));
            }
        }
        finally
        {
            next = int.MaxValue;
            list.ShowHidden();
            ended.TrySetResult();
        }
    }
}
