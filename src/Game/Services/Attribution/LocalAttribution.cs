/*
 * Plays the attribution network on the player's own device: events and advert revenue are appended
 * to one record file, each with the customer id set last. Initialize, Start, token updates and
 * writes go through Fault.Answer, so the Fault set from outside governs how they end; Stop,
 * DeleteRecords and the setters bypass it.
 */
namespace Kestrel.Tidewood.Game.Services.Attribution;

/// <summary>Writes milestones to a file in the player's folder. It has no partners, and gives out no id.</summary>
sealed class LocalAttribution(RecordFile file) : IAttributionNetwork
{
    string customerUserId = "";

    /// <summary>
    /// Nothing here raises it, so handlers are accepted and dropped.
    /// </summary>
    public event Action<string>? AppOpenAttributionReceived { add { } remove { } }

    public LayerFault Fault { get; set; }
    public bool IsStarted { get; private set; }
    public IReadOnlyList<string> SharingFilter { get; private set; } = [];

    public string AttributionId { get; set; } = "";

    public void Initialize(AttributionSettings settings) => Fault.Answer(succeed: null);

    public void SetCustomerUserId(string id) => customerUserId = id;

    public void SetSharingFilter(IReadOnlyList<string> partners) => SharingFilter = partners;

    public void Start() => Fault.Answer(() => IsStarted = true);

    public void Stop() => IsStarted = false;

    public void DeleteRecords() => file.Delete();

    public void SendEvent(string name, IReadOnlyDictionary<string, string> values) => Write(name, values);

    /// <summary>
    /// The whole revenue record goes under one key, after the parameters.
    /// </summary>
    public void LogAdRevenue(AttributionAdRevenue revenue, IReadOnlyDictionary<string, string> parameters) =>
        Write("ad_revenue", parameters, KeyValuePair.Create<string, object>("revenue", revenue));

    /// <summary>A token belongs in no file.</summary>
    public void UpdateUninstallToken(string token) => Fault.Answer(succeed: null);

    /// <summary>
    /// The customer is empty until SetCustomerUserId is called, which AttributionService does
    /// before Start.
    /// </summary>
    void Write(string name, IReadOnlyDictionary<string, string> values, params KeyValuePair<string, object>[] more) =>
        Fault.Answer(() => file.Append(name,
        [
            new("customer", customerUserId),
            .. values.Select(value => KeyValuePair.Create<string, object>(value.Key, value.Value)),
            .. more,
        ]));
}
