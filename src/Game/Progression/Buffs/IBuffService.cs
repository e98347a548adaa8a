using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Progression.Buffs;

public enum BuffUpdateType { Unchanged = 0, Added = 1, Removed = 2, Modified = 3 }

/// <summary>A game state has replaced all buffs.</summary>
public sealed record BuffsResetEvent : IGameEvent;

/// <summary>
/// The player's bonuses. Those that an answer grants or takes are here before whoever asked goes on, so no feature has
/// to apply them.
/// </summary>
public interface IBuffService
{
    /// <summary>One entry for each grant: what was granted twice counts twice.</summary>
    IValue<IReadOnlyList<BuffType>> Active { get; }

    double GetBuffedValue(in BuffQuery query) => BuffedValue.Of(query, Active.Current);

    /// <summary>One grant, until it is removed or the next reset.</summary>
    void AddBuff(Id<BuffType> buff) => AddBuffs([buff.Value]);

    /// <param name="resetCurrent">Forgets all others first, without telling the listeners of their contexts.</param>
    void AddBuffs(IEnumerable<int> buffIds, bool resetCurrent = false);

    void RemoveBuff(Id<BuffType> buff) => RemoveBuffs([buff.Value]);

    /// <summary>Takes one grant of each away.</summary>
    void RemoveBuffs(IEnumerable<int> buffIds);

    /// <summary>Of exactly that context: without the buffs for any.</summary>
    bool TryGetActiveBuffIdsForContext(BuffContext context, out IReadOnlyList<Id<BuffType>> activeBuffIds);

    void AddListenerToBuffContext(BuffContext context, Action<Id<BuffType>, BuffUpdateType> listener);

    void RemoveListenerFromBuffContext(BuffContext context, Action<Id<BuffType>, BuffUpdateType> listener);

    /// <summary>
    /// For bonuses that the client has to know by itself, such as those of running events. They outlast resets, and
    /// end when the result is disposed.
    /// </summary>
    IDisposable Grant(IEnumerable<Id<BuffType>> buffs);
}
