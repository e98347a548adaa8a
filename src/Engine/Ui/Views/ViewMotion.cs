using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>
/// Brings one view onto the screen or off it. The last wish counts, and whoever waits for an older one goes on. A view
/// that fails on its way arrives all the same.
/// </summary>
sealed class ViewMotion(View view)
{
    bool? wish;
    TaskCompletionSource arrival = new();

    public bool IsMoving => !arrival.Task.IsCompleted;

    public Task ShowAsync(bool isVisible)
    {
        if (wish == isVisible) return arrival.Task;
        var isFirst = wish is null;
        wish = isVisible;
        arrival.TrySetResult();
        if (isFirst && !isVisible) view.Active = false;
        else
        {
            arrival = new();
            Guard.InBackground(() => MoveAsync(isVisible, arrival));
        }
        return arrival.Task;
    }

    async Task MoveAsync(bool isVisible, TaskCompletionSource arrived)
    {
        view.Interactable = isVisible;
        if (isVisible) view.Active = true;
        try
        {
            await (isVisible ? view.ShowAsync() : view.HideAsync());
        }
        finally
        {
            if (arrival == arrived && !isVisible) view.Active = false;
            if (isVisible) view.BeShown();
            arrived.TrySetResult();
        }
    }
}
