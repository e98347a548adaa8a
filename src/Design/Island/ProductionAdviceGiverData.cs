namespace Kestrel.Tidewood.Design.Island;

/// <summary>A character who comes to an idle building and tells a new player what it is good for.</summary>
public sealed record ProductionAdviceGiverData
{
    /// <summary>Of several idle buildings, the one with the lowest number is visited.</summary>
    public int BuildingPriority { get; init; }

    /// <summary>The text's key after "advice.".</summary>
    public string SpeechBubbleLocaKey { get; init; } = "";

    /// <summary>The model of the person.</summary>
    public string View { get; init; } = "person/farmer";
}
