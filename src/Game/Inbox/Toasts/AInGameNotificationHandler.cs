using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

/// <summary>One toast in the queue. Disposing it closes its view.</summary>
interface IInGameNotificationHandler : IDisposable
{
    /// <summary>Its identity within its type, such as the chat room.</summary>
    string Id { get; }

    InGameNotificationType NotificationType { get; }
    InGameNotificationPriority NotificationPriority { get; }
    int GroupLimit { get; }

    /// <summary>After this second it is dropped unshown.</summary>
    int ExpirationTimeStampInt { get; }

    /// <summary>Whether it was driven away and queued again, which happens once.</summary>
    bool HasComeAgain { get; set; }

    /// <summary>Asked right before its turn; false drops it.</summary>
    bool CanShowNotification();

    /// <summary>Ends when the toast has slid out again.</summary>
    Task<PointerInteractionType> ShowNotificationAsync();

    Task<PointerInteractionType> ShowGroupedNotificationAsync(int groupedNotificationCount);

    void OnNotificationClicked();
}

abstract class AInGameNotificationHandler<TDisplay>(Toolbox tools, InGameNotificationData settings)
    : IInGameNotificationHandler where TDisplay : AInGameNotificationDisplay, new()
{
    OpenView<TDisplay>? open;

    public virtual string Id => "";
    public InGameNotificationType NotificationType => settings.NotificationType;
    public InGameNotificationPriority NotificationPriority => settings.Priority;
    public int GroupLimit => settings.GroupLimit;

    public int ExpirationTimeStampInt { get; } =
        settings.GetExpirationTime(tools.Get<ITimeService>().CurrentUtcTimestampInt);

    public bool HasComeAgain { get; set; }

    public virtual bool CanShowNotification() => true;

    public Task<PointerInteractionType> ShowNotificationAsync() => ShowAsync(SetUpNotificationDisplay);

    public Task<PointerInteractionType> ShowGroupedNotificationAsync(int groupedNotificationCount) =>
        ShowAsync(display => SetUpGroupNotificationDisplay(display, groupedNotificationCount));

    public abstract void OnNotificationClicked();

    public void Dispose()
    {
        open?.CloseInBackground();
        open = null;
    }

    protected abstract void SetUpNotificationDisplay(TDisplay display);

    /// <summary>Types without a grouped form show their first toast.</summary>
    protected virtual void SetUpGroupNotificationDisplay(TDisplay display, int groupedNotificationCount) =>
        SetUpNotificationDisplay(display);

    protected T Get<T>() where T : class => tools.Get<T>();

    Task<PointerInteractionType> ShowAsync(Action<TDisplay> setUp)
    {
        open = Get<IUiStackingService>().Open(new TDisplay());
        setUp(open.Instance);
        return open.Instance.AwaitPointerInteractionType();
    }
}
