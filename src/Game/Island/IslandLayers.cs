namespace Kestrel.Tidewood.Game.Island;

/// <summary>What a tap looks for.</summary>
static class IslandLayers
{
    public const string Interactable = "interactable";
}
