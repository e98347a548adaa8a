namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>A kind of cell. Lists with several kinds keep one of these for each.</summary>
public sealed record CellTemplate<T>(Func<ListCell<T>> Create)
{
    /// <summary>Such a cell has a line for itself, however many share the others: a heading, for instance.</summary>
    public bool FillsLine { get; init; }
}
