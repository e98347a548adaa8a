namespace Kestrel.Tidewood.Design.Neighbours;

/// <summary>What simulated people can say on one occasion, in one language.</summary>
public sealed record NeighbourLinesType : IRecord<NeighbourLinesType>
{
    /// <summary>Spoken wherever a language has no lines.</summary>
    public const string DefaultLanguage = "en";

    public Id<NeighbourLinesType> Id { get; init; }
    public string Name { get; init; } = "";
    public string Language { get; init; } = DefaultLanguage;
    public ChatOccasion Occasion { get; init; }

    /// <summary>A message with one of these words, in lower case, is answered with these lines.</summary>
    public IReadOnlyList<string> CueWords { get; init; } = [];

    /// <summary>{0} is the name of whom it is about, {1} a level.</summary>
    public IReadOnlyList<string> Lines { get; init; } = [];
}

public enum ChatOccasion
{
    SmallTalk,

    // What has just happened.
    Welcome,
    Arrival,
    LevelUp,
    AskingHelp,
    GaveHelp,
    GotHelp,
    ProjectStarted,
    ProjectCompleted,
    ProjectFailed,
    GuildLevelUp,

    // What somebody has just said.
    Greeting,
    Farewell,
    Thanks,
    Question,
    Remark,

    // What players are called who haven't chosen a name. {0} is their number.
    Nameless,
}
