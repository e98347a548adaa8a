using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>
/// The design data as this player plays it. It only changes when the server moves the player to another test group.
/// </summary>
public interface IBalancingDataService : IValue<DesignData>
{
    /// <summary>The test group whose records are in force.</summary>
    string AbTestGroup { get; }

    /// <summary>Plays by the records of a test group. Empty for the usual ones.</summary>
    Task UseGroupAsync(string group);
}
