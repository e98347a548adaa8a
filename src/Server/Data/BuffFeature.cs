using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>
/// All bonuses of a player. They aren't stored: each feature says what it grants now, so a bonus ends with its reason.
/// </summary>
sealed class BuffFeature(DesignData design, Features features) : Feature
{
    /// <summary>One entry for each grant.</summary>
    public IReadOnlyList<BuffType> Active(Player player) =>
    [
        .. features.All.SelectMany(feature => feature.Buffs(player).Concat(feature.TimedBuffs(player)))
            .Select(buff => design.Buffs[buff]),
    ];

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.BuffId.Add(features.All.SelectMany(feature => feature.Buffs(player)).Select(buff => buff.Value));

    /// <summary>What everybody has, such as room for the first goods.</summary>
    public override IEnumerable<Id<BuffType>> Buffs(Player player) => design.Start.Buffs;
}
