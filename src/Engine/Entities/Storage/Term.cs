namespace Kestrel.Tidewood.Engine.Entities.Storage;

enum TermKind { With, Holding, Without, Or }

/// <summary>One demand of a query: at least one of the columns, or none of them.</summary>
readonly record struct Term(TermKind Kind, Column[] Columns)
{
    public bool IsMet(Entity entity)
    {
        foreach (var column in Columns)
            if (Kind == TermKind.Holding ? column.Holds(entity) : column.Has(entity)) return Kind != TermKind.Without;
        return Kind == TermKind.Without;
    }

    public Term Or(Column column) => this with { Columns = [.. Columns, column] };
}
