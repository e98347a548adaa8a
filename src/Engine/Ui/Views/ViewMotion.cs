using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>
/// Runs the show and hide animations of one view. The latest request wins and completes earlier ones. If an animation
/// fails, the view still reaches its final state.
/// </summary>
sealed class ViewMotion(View view)
{
    bool? wish;
    TaskCompletionSource arrival = new();

    public Task ShowAsync(bool isVisible)
    {
        if (wish == isVisible) return arrival.Task;
        var isFirst = wish is null;
        wish = isVisible;
        arrival.TrySetResult();
        view.Interactable = isVisible;
        if (isFirst && !isVisible) view.IsCovered = true;
        else
        {
            arrival = new();
            Guard.InBackground(() => MoveAsync(isVisible, arrival));
        }
        return arrival.Task;
    }

    async Task MoveAsync(bool isVisible, TaskCompletionSource arrived)
    {
        if (isVisible) view.IsCovered = false;
        try
        {
            await (isVisible ? view.ShowAsync() : view.HideAsync());
        }
        finally
        {
            if (arrival == arrived)
            {
                if (isVisible) view.BeShown();
                else view.IsCovered = true;
            }
            arrived.TrySetResult();
        }
    }
}
