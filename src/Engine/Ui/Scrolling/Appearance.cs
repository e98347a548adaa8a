using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>
/// Lets the entries of a list appear one after another, and scrolls along. Once the player scrolls, or anything fails,
/// the rest is there at once.
/// </summary>
sealed class Appearance<T>(RecyclingList<T> list)
{
    /// <summary>Seconds between two entries, but no more than this for all together.</summary>
    const float Pause = .09f, MostSeconds = 3;

    const float ScrollSeconds = .15f;

    readonly TaskCompletionSource ended = new();
    bool isStarted;
    int next;

    public Task Ended => ended.Task;

    public void Prepare(ListCell<T> cell) => cell.Scale = new(cell.Index < next ? 1 : 0);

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
                if (!list.IsWhole(index) && !await list.JumpToAsync(index, ScrollSeconds, at: 1)) break;
                last = list.CellAt(index)?.AppearAsync() ?? last;
                await list.Stage.Loop.Delay(MathF.Min(Pause, MostSeconds / list.Items.Count), list.UntilDisabled);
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
