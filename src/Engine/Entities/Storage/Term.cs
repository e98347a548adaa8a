using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Storage;

enum TermKind { With, Holding, Without, Or }

/// <summary>One condition of a query: at least one of these components, or none of them.</summary>
readonly record struct Term(TermKind Kind, BigInteger Bits)
{
    public bool IsMet(ComponentMask entity)
    {
        var found = Bits & (Kind == TermKind.Holding ? entity.Held : entity.On);
        return found.IsZero == (Kind == TermKind.Without);
    }
}
