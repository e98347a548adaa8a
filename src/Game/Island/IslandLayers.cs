namespace Kestrel.Tidewood.Game.Island;

/// <summary>What a tap looks for.</summary>
public static class IslandLayers
{
    public const string Interactable = "interactable";
}
