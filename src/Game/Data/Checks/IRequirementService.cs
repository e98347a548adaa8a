using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>
/// Asks before the server would refuse, and helps where the player can help themselves at once. For a mere look, take
/// the shared rules: <c>costs.MissingToPay(design, inventory)</c> and
/// <c>requirements.AreMet(Get&lt;IPlayerFacts&gt;())</c>.
/// </summary>
public interface IRequirementService
{
    /// <summary>Whether the player holds the costs, perhaps after buying what was missing.</summary>
    Task<bool> CanPayAsync(params IEnumerable<ItemAmount> costs);

    /// <summary>Whether the gains fit, perhaps after making room for them.</summary>
    Task<bool> HaveRoomAsync(params IEnumerable<ItemAmount> gains);
}
