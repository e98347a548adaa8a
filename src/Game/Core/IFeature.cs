namespace Kestrel.Tidewood.Game.Core;

/// <summary>The front door of a feature's folder: says all that it plugs into the game.</summary>
interface IFeature
{
    void AddTo(GameSetup game);
}
