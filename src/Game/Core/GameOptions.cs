namespace Kestrel.Tidewood.Game.Core;

/// <summary>What the game is told from outside.</summary>
public sealed record GameOptions
{
    /// <summary>The folder with design data and texts.</summary>
    public string Content { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");
}
