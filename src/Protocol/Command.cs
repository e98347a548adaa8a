namespace Kestrel.Tidewood.Protocol;

/// <summary>What client and server must both know about a command; <see cref="Commands"/> has them all.</summary>
/// <param name="Code">Its number on the wire.</param>
/// <param name="Request">What the client sends. Notifications have none.</param>
/// <param name="Response">What the server answers or pushes.</param>
public sealed record Command(CommandCode Code, Type? Request, Type? Response)
{
    /// <summary>
    /// Whether a request waits for its answer, and is sent again on the next connection, instead of failing.
    /// </summary>
    public bool SurvivesLostConnection { get; } = !typeof(IFailsOnConnectionLoss).IsAssignableFrom(Request);

    /// <summary>Whether it exists only in developer mode.</summary>
    public bool IsForDevelopers => Code > CommandCode.UndefinedCheat;
}
