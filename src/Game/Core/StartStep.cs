using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Core;

public enum ClientFunnelTrackingStepMode { TrackBoth, TrackStartOnly, TrackEndOnly, Deactivated }

/// <summary>Something whose start and end are steps of the funnel that every run of the game passes through.</summary>
public interface IClientFunnelTrackingStep
{
    string ClientFunnelTrackingStepName { get; }
    ClientFunnelTrackingStepMode TrackingMode { get; }
}

public readonly record struct StartStepBeganEvent(IClientFunnelTrackingStep Step) : IGameEvent;

/// <summary>Not sent for a step that has failed.</summary>
public readonly record struct StartStepEndedEvent(IClientFunnelTrackingStep Step) : IGameEvent;

/// <param name="Name">The key of the text that the loading screen shows meanwhile.</param>
public sealed record StartStep(string Name, Func<Task> RunAsync) : IClientFunnelTrackingStep
{
    public string ClientFunnelTrackingStepName { get; init; } = Name.Split('.')[^1];
    public ClientFunnelTrackingStepMode TrackingMode { get; init; }

    /// <summary>The failures that are only logged: the start goes on after them.</summary>
    public Predicate<Exception> Tolerates { get; init; } = _ => false;

    /// <summary>With its place in its funnel name, such as Start_2_Consent.</summary>
    internal StartStep Numbered(string prefix, int index) =>
        this with { ClientFunnelTrackingStepName = $"{prefix}_{index + 1}_{ClientFunnelTrackingStepName}" };
}
