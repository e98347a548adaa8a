using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Input;

/// <summary>Handles "back" while it is the front-most screen.</summary>
public interface IBackHandler
{
    void OnBack();
}

/// <summary>Sends "back" to the newest handler only.</summary>
public interface IAppNavigationService
{
    /// <summary>Handles "back" until the result is disposed.</summary>
    IDisposable AddHandler(IBackHandler backHandler);

    void RemoveHandler(IBackHandler backHandler);

    /// <summary>Whether the player is being asked whether to leave the game.</summary>
    IValue<bool> IsLeaving { get; }
}

/// <param name="leave">Without a handler, "back" means leaving: this asks the player, once at a time.</param>
public sealed class AppNavigationService(Func<Task> leave) : IAppNavigationService
{
    readonly List<IBackHandler> handlers = [];
    readonly Value<bool> isLeaving = new();

    public IValue<bool> IsLeaving => isLeaving;

    public bool HasHandler => handlers.Count > 0;

    public IDisposable AddHandler(IBackHandler backHandler)
    {
        handlers.Add(backHandler);
        return new DisposeAction(() => RemoveHandler(backHandler));
    }

    public void RemoveHandler(IBackHandler backHandler) => handlers.Remove(backHandler);

    /// <summary>Give this to the action that means "back".</summary>
    public void OnBack(InputEvent input)
    {
        if (handlers is [.., var newest]) newest.OnBack();
        else AskToLeave();
    }

    public void AskToLeave()
    {
        if (!isLeaving.Current) Guard.InBackground(LeaveAsync);
    }

    async Task LeaveAsync()
    {
        isLeaving.Current = true;
        try
        {
            await leave();
        }
        finally
        {
            isLeaving.Current = false;
        }
    }
}
