using System.Diagnostics.CodeAnalysis;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>The buffs that act on one target, to be shown under one icon.</summary>
public sealed record BuffBalancingAssetsTargetId(
    int TargetId, BuffContext Context, string Icon, IReadOnlyList<BuffType> Buffs)
{
    public bool TryGetBuffBalancingAssets(int targetId, [NotNullWhen(true)] out IReadOnlyList<BuffType>? buffs)
    {
        buffs = targetId == TargetId ? Buffs : null;
        return buffs is not null;
    }
}
