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

    /// <summary>Seconds until the next one begins, and for all together: in a long list they overlap.</summary>
    const float Growth = .15f, Longest = 1.2f;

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
            var haste = MathF.Min(1, Longest / ((Pause + Growth) * list.Items.Count));
            var growing = Task.CompletedTask;
            for (; next < list.Items.Count; next++)
            {
                if (list.IsWhole(next)) await list.Stage.Loop.Delay(Pause * haste, list.UntilDisabled);
                else if (!await list.JumpToAsync(next, Pause * haste, at: 1)) break;
                if (list.CellAt(next) is not { } cell) continue;
                growing = cell.AppearanceAnimation.PlayAppearanceAnimationAsync(cell);
                await Task.WhenAny(growing, list.Stage.Loop.Delay(Growth * haste, list.UntilDisabled));
            }
            await Task.WhenAny(growing);
        }
        finally
        {
            next = int.MaxValue;
            list.ShowHidden();
            ended.TrySetResult();
        }
    }
}
