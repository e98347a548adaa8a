namespace Kestrel.Tidewood.Engine.Ui.Views;

/// <summary>Brings one view onto the screen or off it. The last wish counts, and whoever waits for an older one goes on.</summary>
sealed class ViewMotion(View view)
{
    CancellationTokenSource running = new();
    Task current = Task.CompletedTask;
    bool? wish;

    public Task ShowAsync(bool isVisible)
    {
        if (wish == isVisible) return current;
        var isFirst = wish is null;
        wish = isVisible;
        running.Cancel();
        running = new();
        if (isFirst && !isVisible)
        {
            view.Active = false;
            return Task.CompletedTask;
        }
        return current = MoveAsync(isVisible, running.Token);
    }

    async Task MoveAsync(bool isVisible, CancellationToken token)
    {
        view.Interactable = isVisible;
        if (isVisible) view.Active = true;
        try
        {
            await (isVisible ? view.ShowAsync(token) : view.HideAsync(token));
        }
        catch (OperationCanceledException)
        {
        }
        finally
        {
            if (!isVisible && wish == false) view.Active = false;
        }
    }
}
