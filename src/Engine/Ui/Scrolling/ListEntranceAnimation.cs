using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>
/// Lets the entries of a list appear one after another, and scrolls along. Once the player scrolls, or anything fails,
/// the rest is there at once.
/// </summary>
sealed class ListEntranceAnimation<T>(RecyclingList<T> list)
{
    /// <summary>Seconds from one entry to the next, and for all together.</summary>
    const float Pause = .11f, MostSeconds = 3;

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
            var last = Task.CompletedTask;
            while (next < list.Items.Count)
            {
                var index = next++;
                var pause = MathF.Min(Pause, MostSeconds / list.Items.Count);
                if (list.IsWhole(index)) await list.Stage.Loop.Delay(pause, list.UntilDisabled);
                else if (!await list.JumpToAsync(index, pause, at: 1)) break;
                if (list.CellAt(index) is { } cell) last = cell.AppearanceAnimation.PlayAppearanceAnimationAsync(cell);
            }
            await last;
        }
        finally
        {
            next = int.MaxValue;
            list.ShowHidden();
            ended.TrySetResult();
        }
    }
}
