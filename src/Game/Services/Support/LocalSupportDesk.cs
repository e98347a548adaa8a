/*
 * Acts as a support desk without any outside service, and lets its answers be set through Fault
 * and UnreadMessages. Opening the questions keeps the configuration for inspection and shows a
 * newly created dialog. Report raises any desk event by hand, and the unread count takes the same
 * way, so a listener sees no difference between the two.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Services.Support.Ui;

namespace Kestrel.Tidewood.Game.Services.Support;

/// <summary>Nobody works at this desk: its dialog says so, and leads to the server's help page.</summary>
sealed class LocalSupportDesk(IUiStackingService views, Func<SupportDialog> createDialog) : ISupportDesk
{
    public event Action<string, IReadOnlyDictionary<string, object>?>? EventOccurred;
    public event Action<string>? AuthenticationFailed;

    public LayerFault Fault { get; set; }
    public int UnreadMessages { get; set; }
    public int CountRequests { get; private set; }

    /// <summary>What it was last opened with.</summary>
    public IReadOnlyDictionary<string, object>? Configuration { get; private set; }

    public bool IsAvailable { get; set; } = true;

    public void Report(string name, IReadOnlyDictionary<string, object>? data) => EventOccurred?.Invoke(name, data);

    /// <summary>
    /// With nothing to install, only the fault Throws has an effect here.
    /// </summary>
    public void Install(string appId, string domainName, IReadOnlyDictionary<string, object> configuration) =>
        Fault.Answer(succeed: null);

    /// <summary>
    /// Success is silent; only ReportsError raises AuthenticationFailed.
    /// </summary>
    public void Login(IReadOnlyDictionary<string, string> user) =>
        Fault.Answer(succeed: null, () => AuthenticationFailed?.Invoke("Told to fail"));

    public void Logout() { }

    public void ShowFaqs(IReadOnlyDictionary<string, object> configuration)
    {
        Configuration = configuration;
        Guard.InBackground(() => views.AskAsync(createDialog()));
    }

    public void RequestUnreadMessageCount()
    {
        // Counted before the fault is applied, so requests that fail are included. Without a fault
        // the event is raised before this method returns. With ReportsError or NeverAnswers
        // nothing is raised, and the caller has to end its own wait.
        CountRequests++;
        Fault.Answer(() =>
            Report("receivedUnreadMessageCount", new Dictionary<string, object> { ["count"] = UnreadMessages }));
    }
}
