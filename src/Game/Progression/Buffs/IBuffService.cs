using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Progression.Buffs;

/// <summary>
/// The player's bonuses. Those that an answer grants or takes are here before whoever asked goes on, so no feature has
/// to apply them.
/// </summary>
public interface IBuffService
{
    /// <summary>One entry for each grant: what was granted twice counts twice.</summary>
    IValue<IReadOnlyList<BuffType>> Active { get; }

    double GetBuffedValue(in BuffQuery query) => BuffedValue.Of(query, Active.Current);

    /// <summary>
    /// For bonuses that the client has to know by itself, such as those of running events. They last until the result
    /// is disposed.
    /// </summary>
    IDisposable Grant(IEnumerable<Id<BuffType>> buffs);
}
